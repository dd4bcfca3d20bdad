// Printed pages as the estimator gets them: a PDF, read back by other tools.
#include <gtest/gtest.h>

#include <cstdio>
#include <functional>

#include "platform/charset.h"
#include "platform/file.h"
#include "platform/qt/messenger.h"
#include "platform/qt/printer.h"
#include "report/output.h"

using namespace report;

namespace {

constexpr const char* kFolder = "表\\print";  // the second byte of this folder's name is a backslash

std::string OutputOf(const std::string& command) {
  std::string output;
  if (std::FILE* pipe = ::popen(command.c_str(), "r")) {
    char part[4096];
    while (const std::size_t size = std::fread(part, 1, sizeof part, pipe)) output.append(part, size);
    ::pclose(pipe);
  }
  return output;
}
std::string PdfOf(std::string_view title) { return platform::SystemPath(std::string(kFolder) + "\\" + std::string(title) + ".pdf"); }

struct Word {
  double left, top, right, bottom;  // dots from the corner of the printable area
  std::string text;
};
std::vector<Word> WordsOf(std::string_view title, const platform::Printer& printer) {
  const std::string told = OutputOf("pdftotext -bbox '" + PdfOf(title) + "' -");
  std::vector<Word> words;
  const double dots = 600 / 72.0, left = (297 / 25.4 * 600 - printer.HorzRes()) / 2, top = (210 / 25.4 * 600 - printer.VertRes()) / 2;
  for (std::size_t at = told.find("<word"); at != std::string::npos; at = told.find("<word", at + 1)) {
    Word word{};
    int begin = 0;
    std::sscanf(told.c_str() + at, "<word xMin=\"%lf\" yMin=\"%lf\" xMax=\"%lf\" yMax=\"%lf\">%n", &word.left, &word.top, &word.right,
                &word.bottom, &begin);
    word = {word.left * dots - left, word.top * dots - top, word.right * dots - left, word.bottom * dots - top,
            platform::FromUtf8(told.substr(at + begin, told.find("</word>", at) - at - begin))};
    words.push_back(std::move(word));
  }
  return words;
}

TEST(SetUp, IsFoundAndClosedByItsCaption) {  // as gridedit does while gridprint waits for the estimator
  platform::Window found = 0;
  const platform::Registration other{{[&](platform::Message) {
                                        found = platform::FindTopLevel("プリンタの設定");
                                        platform::Close(found);
                                        return 0;
                                      },
                                      [] {}, [] {}}};
  platform::Post(other.Handle(), {});
  EXPECT_FALSE(platform::MakePrinter(kFolder)->SetUp());
  EXPECT_NE(found, 0);
}

class Print : public testing::Test {  // asks nobody from here on
 protected:
  Print() {
    platform::ChoosePdf();
    printer->SetUp();
  }
  const std::unique_ptr<platform::Printer> printer = platform::MakePrinter(kFolder);
};

}  // namespace

TEST_F(Print, EveryTextStandsInItsCells) {
  ASSERT_NEAR(printer->HorzRes(), 6816, 1);
  ASSERT_NEAR(printer->VertRes(), 4760, 2);
  EXPECT_EQ(printer->HorzSize(), 289);
  const struct {
    int column, row;
    Font font;
    const char* text;
  } texts[] = {
      {2, 4, Font::Cell, "工事名称：ｺﾝｸﾘｰﾄ"},   {70, 1, Font::Double, "部材別大集計表"}, {5, 10, Font::Heading, "総合計12.34"},
      {5, 12, Font::Condensed, "普通合板型枠"}, {190, 20, Font::Cell, "12,345.67"},      {0, 60, Font::Cell, "*=圧接か所(同径)"},
  };
  for (const platform::Face face : {platform::Face::Gothic, platform::Face::Mincho}) {
    const auto grids = TallyGrids({printer->HorzRes(), printer->VertRes(), face});
    PrintOutput out(*printer, grids);
    Page page;
    page.Band({140, 9}, {200, 10, 0, 1, -1});
    for (const auto& text : texts) page.Text({text.column, text.row}, text.font, text.text);
    page.Text({89, 20}, Font::Cell, "\xF5\x51\xF5\x50\xF5\x52 D22  \xF5\x41= ｺﾝｸﾘｰﾄ計算式 ( \xF5\x48 ) 12\xF5\x44 3\xF5\x45");
    page.Text({141, 9}, Font::Cell, "   D35    D38", true);
    page.Box({2, 5, 1, 2}, {204, 55, 1, 2}, Rule::Thick);
    int row = 30;
    for (const Rule rule : {Rule::Dotted, Rule::Medium, Rule::Thick, Rule::Separator, Rule::Thin})
      page.Line({2, row}, {204, row}, rule), row += 2;
    out.Begin("MEISAI1_LST");
    ASSERT_TRUE(out.Add(page));
    ASSERT_EQ(out.End(), Outcome::Done);

    const auto words = WordsOf("MEISAI1_LST", *printer);
    for (const auto& text : texts) {
      const auto word = std::find_if(words.begin(), words.end(), [&](const Word& word) { return word.text == text.text; });
      ASSERT_NE(word, words.end()) << platform::ToUtf8(text.text);
      const auto at = grids[0].At({text.column, text.row});
      const platform::Font& font = grids[0].fonts[static_cast<int>(text.font) - 1];
      EXPECT_NEAR(word->left, at.x, 1.5) << platform::ToUtf8(text.text);
      EXPECT_NEAR(word->right, at.x + font.width * static_cast<int>(std::string_view(text.text).size()), 1.5);
      EXPECT_GE(word->top, at.y - 1.5);
      EXPECT_LE(word->bottom, at.y + font.height + 1.5);
    }
  }
}

TEST_F(Print, AJobLeavesItsFileOnlyWhenItEnds) {
  const std::string name = std::string(kFolder) + "\\CONC(柱)_LIST.pdf";
  platform::Remove(name);
  ASSERT_TRUE(printer->Begin("CONC(柱)_LIST"));
  EXPECT_TRUE(printer->End());
  EXPECT_FALSE(platform::Exists(name)) << "nothing was drawn: no sheet";

  ASSERT_TRUE(printer->Begin("CONC(柱)_LIST"));
  printer->Page().Text({0, 0}, "1");
  EXPECT_TRUE(printer->NewPage());
  printer->Abort();
  EXPECT_FALSE(platform::Exists(name));

  ASSERT_TRUE(printer->Begin("CONC(柱)_LIST"));
  for (int page = 0; page < 3; ++page) {
    printer->Page().Text({0, 0}, "1");
    EXPECT_TRUE(printer->NewPage());
  }
  EXPECT_TRUE(printer->End());
  EXPECT_NE(OutputOf("pdfinfo '" + PdfOf("CONC(柱)_LIST") + "'").find("Pages:           3"), std::string::npos) << "and no empty one";

  const auto elsewhere = platform::MakePrinter(name);  // a file where the folder should be
  elsewhere->SetUp();
  ASSERT_TRUE(elsewhere->Begin("A"));
  elsewhere->Page().Text({0, 0}, "1");
  EXPECT_FALSE(elsewhere->End());
}

TEST_F(Print, ShapesLieWhereTheyAreDrawn) {
  using platform::Canvas, platform::Pen, platform::Brush;
  constexpr int kSize = 400;
  const Pen thick = {Pen::Solid, 9, {}};
  const struct {
    const char* what;
    std::function<void(Canvas&)> draw;
    std::vector<platform::Point> dark, light;
  } cases[] = {
      {"an arc runs counter-clockwise",
       [&](Canvas& canvas) {
         canvas.SetPen(thick);
         canvas.Arc({0, 0, 400, 400}, {400, 200}, {200, 0});
       },
       {{341, 59}, {309, 33}},
       {{59, 59}, {341, 341}, {59, 341}}},
      {"a polygon is filled",
       [&](Canvas& canvas) {
         canvas.Polygon(std::vector<platform::Point>{{0, 0}, {400, 0}, {0, 400}});
       },
       {{50, 50}, {300, 50}},
       {{300, 300}}},
      {"an area has holes",
       [](Canvas& canvas) {
         canvas.Fill({{{{0, 0}, {300, 0}, {300, 300}, {0, 300}}}, {{{100, 100}, {200, 100}, {200, 200}, {100, 200}}}});
       },
       {{50, 50}, {250, 150}},
       {{150, 150}, {350, 150}}},
      {"a new clip replaces the old one",
       [](Canvas& canvas) {
         canvas.SetClip(platform::Rect{0, 0, 100, 100});
         canvas.SetClip(platform::Rect{200, 0, 300, 100});
         canvas.Fill({0, 0, 400, 400});
         canvas.SetClip({});
       },
       {{250, 50}},
       {{50, 50}, {250, 150}}},
      {"points are scaled",
       [](Canvas& canvas) {
         canvas.SetScale(2, 0.5);
         canvas.Ellipse({0, 0, 200, 400});
         canvas.SetScale(1, 1);
       },
       {{200, 100}, {380, 100}},
       {{200, 220}, {20, 20}}},
      {"text runs upwards from its corner",
       [](Canvas& canvas) {
         canvas.SetTextGround(platform::Colour{});
         canvas.SetFont({platform::Face::Gothic, 80, 40, false, true});
         canvas.Text({100, 300}, "ABCD");
         canvas.SetTextGround({});
       },
       {{105, 295}, {175, 145}},
       {{95, 200}, {185, 200}, {140, 305}, {140, 135}}},
      {"text hangs on its right corner",
       [](Canvas& canvas) {
         canvas.SetTextGround(platform::Colour{});
         canvas.SetFont({platform::Face::Gothic, 80, 40});
         canvas.Text({300, 100}, "ABCD", platform::Corner::TopRight);
         canvas.SetTextGround({});
       },
       {{145, 105}, {295, 175}},
       {{135, 140}, {305, 140}, {200, 95}}},
  };
  const auto seen = [&](const auto& draw) {  // the page's corner as the printer would show it
    EXPECT_TRUE(printer->Begin("SHAPES"));
    Canvas& page = printer->Page();
    page.SetPen({});
    page.SetBrush({Brush::Solid, {}});
    draw(page);
    EXPECT_TRUE(printer->End());
    const std::string image = OutputOf("pdftoppm -r 600 -x 100 -y 100 -W 400 -H 400 -gray '" + PdfOf("SHAPES") + "'");
    return image.size() > kSize * kSize ? image.substr(image.size() - kSize * kSize) : std::string(kSize * kSize, '\x7F');
  };
  for (const auto& [what, draw, dark, light] : cases) {
    const auto picture = platform::MakePicture(kSize, kSize);
    picture->Surface().SetPen({});
    picture->Surface().SetBrush({Brush::Solid, {}});
    draw(picture->Surface());
    for (const std::string& image : {seen(draw), seen([&](Canvas& page) { page.Draw(*picture, {0, 0, kSize, kSize}); })}) {
      for (const auto [x, y] : dark) EXPECT_LT(static_cast<unsigned char>(image[y * kSize + x]), 50) << what << ": " << x << ", " << y;
      for (const auto [x, y] : light) EXPECT_GT(static_cast<unsigned char>(image[y * kSize + x]), 200) << what << ": " << x << ", " << y;
    }
  }

  const std::string hatch = seen([](Canvas& canvas) {
    canvas.SetBrush({Brush::Hatch, {}});
    canvas.Rectangle({0, 0, 400, 400});
  });
  const auto first = hatch.find('\0', 200 * kSize + 100);
  ASSERT_LT(first, 200u * kSize + 200) << "lines a few pixels of the screen apart";
  EXPECT_EQ(hatch[first - 20 * kSize + 20], '\0') << "that rise to the right";
  EXPECT_NE(hatch[first + 20 * kSize + 20], '\0');
}

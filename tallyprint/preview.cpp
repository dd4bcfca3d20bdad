#include "tallyprint/preview.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/core/text.h"
#include "platform/file.h"

using namespace ui;

namespace {

constexpr int kCells = 230, kRows = 62;  // of the page image
enum : int { kEnd = 2, kNext = 101, kPrevious, kLineUp = 201, kLineDown, kLineLeft, kLineRight, kPageUp, kPageDown, kPageLeft, kPageRight };
// clang-format off
const Control kControls[] = {
    {MenuItem, {kNext, kPrevious}, {0, 0, 56, 11}, "次頁[F1](&A)\t前頁[F2](&S)", {56, 0}},
    {MenuItem, kEnd,               {112, 0, 56, 11}, "終了[F10](&E)"},
};
const KeyCommand kKeys[] = {
    {platform::F1, kNext}, {platform::F2, kPrevious}, {platform::F10, kEnd}, {platform::Escape, kEnd},
    {platform::Up, kLineUp}, {platform::Down, kLineDown}, {platform::Left, kLineLeft}, {platform::Right, kLineRight},
    {platform::PageUp, kPageUp}, {platform::PageDown, kPageDown},
    {platform::Shift + platform::Up, kPageUp}, {platform::Shift + platform::Down, kPageDown},
    {platform::Shift + platform::Left, kPageLeft}, {platform::Shift + platform::Right, kPageRight},
};
// clang-format on
const Layout kLayout = {"", 510, 360, kControls, {}, {160, 160, 160}, 12, platform::Face::Gothic};

}  // namespace

TForm3::TForm3(Dialog& main, PreviewOf shown, std::function<void()> closed)
    : Dialog(&main, kLayout, kKeys, platform::Shape::Program), shown_(std::move(shown)), closed_(std::move(closed)) {}

void TForm3::EvInitDialog() {
  SetPlace(0, platform::Screen());
  SetExtent(kCells * shown_.grid.cell, kRows * shown_.grid.line);
  if (platform::File file = platform::File::ReadOnly(shown_.file)) {
    lines_.resize(static_cast<std::size_t>(file.Size()) / sizeof(DisplayLineRecord));
    lines_.resize(file.Read(0, std::as_writable_bytes(std::span(lines_))) / sizeof(DisplayLineRecord));
  } else {
    platform::Box(Handle(), "表示データのオープンエラー", "Error !");
  }
  ShowPage(1);
}

void TForm3::ShowPage(int page) {
  if (page < 1 || page > shown_.pages) return platform::Beep();
  page_ = page;
  std::string title = shown_.title;
  PadRight(22, title);
  SetCaption(title + Format("（ %d/%d ページ ）", page_, shown_.pages));
  Repaint();
}

void TForm3::Command(int id) {
  switch (id) {
    case kNext: return ShowPage(page_ + 1);
    case kPrevious: return ShowPage(page_ - 1);
    case kEnd: return Close();
    case kLineUp: return ScrollBy(0, -1, false);
    case kLineDown: return ScrollBy(0, 1, false);
    case kLineLeft: return ScrollBy(-1, 0, false);
    case kLineRight: return ScrollBy(1, 0, false);
    case kPageUp: return ScrollBy(0, -1, true);
    case kPageDown: return ScrollBy(0, 1, true);
    case kPageLeft: return ScrollBy(-1, 0, true);
    case kPageRight: return ScrollBy(1, 0, true);
    default: return;
  }
}

void TForm3::ScrollBy(int across, int down, bool page) {
  const Rect window = Place();
  const int width = page ? window.right - window.left : 2 * shown_.grid.cell, height = page ? window.bottom - window.top : shown_.grid.line;
  Scroll({across * width, down * height});
}

void TForm3::EvPaint(Canvas& canvas) {
  canvas.SetBrush({platform::Brush::Solid, {255, 255, 255}});
  canvas.Fill({0, 0, kCells * shown_.grid.cell, kRows * shown_.grid.line});
  canvas.SetFont(shown_.grid.fonts[0]);
  for (const DisplayLineRecord& line : lines_)
    if (line.page == page_) Draw(line, canvas);
}

void TForm3::Draw(const DisplayLineRecord& line, Canvas& canvas) const {
  constexpr Colour kBlack = {}, kGrey = {128, 128, 128}, kBlue = {0, 0, 255};
  if (line.kind == DisplayLineRecord::Text) {
    const int font = line.style % 10;
    if (font >= 1 && font <= 4) canvas.SetFont(shown_.grid.fonts[font - 1]);
    canvas.SetTextColour(line.style / 10 == 1 ? kBlue : kBlack);
    canvas.Text({line.x1, line.y1}, line.text.view());
  } else if (line.kind == DisplayLineRecord::Line) {
    canvas.SetPen({platform::Pen::Solid, line.style == 3 ? 2 : 1, line.style == 2 || line.style == 3 ? kBlack : kGrey});
    canvas.Line({line.x1, line.y1}, {line.x2, line.y2});
  }
}

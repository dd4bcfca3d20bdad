#include "report/output.h"

#include <utility>

#include "common/records/display_line.h"
#include "platform/file.h"

namespace report {
namespace {

using platform::Pen;
constexpr platform::Colour kBlack, kBandGreen = {191, 255, 191};
constexpr Pen kPens[] = {{},                        // by Rule
                         {Pen::Dot, 1, kBlack},     // Dotted
                         {Pen::Solid, 2, kBlack},   // Medium
                         {Pen::Solid, 3, kBlack},   // Thick
                         {Pen::Dot, 1, kBlack},     // Separator
                         {Pen::Solid, 1, kBlack}};  // Thin
constexpr int kSeparator = static_cast<int>(Rule::Separator), kDotted = static_cast<int>(Rule::Dotted);

struct Ends {
  platform::Point from, to;
};
struct Clear {  // of the texts: a separator above its row, a rule between columns beside the figures that end there
  int above, beside;
};
Ends RuleOf(const Item& item, const CharGrid& grid, Clear clear) {
  Ends ends{grid.At(item.from), grid.At(item.to)};
  if (item.style == kSeparator) ends.from.y -= clear.above, ends.to.y -= clear.above;
  if (item.style == kDotted && ends.from.x == ends.to.x) ends.from.x += clear.beside, ends.to.x += clear.beside;
  return ends;
}

void Draw(const Page& page, const CharGrid& grid, platform::Canvas& canvas) {
  canvas.SetTextColour(kBlack);
  canvas.SetTextGround({});
  canvas.SetBrush({platform::Brush::Solid, kBandGreen});
  const int figures = grid.fonts[0].height * 4 / 5;  // they fill the upper part of a row
  const Clear clear{std::max(3, (grid.line - figures) / 2), grid.cell / 2};
  int font = 0, pen = 0;
  for (const Item& item : page.items) {
    switch (item.kind) {
      case Item::Text:
        if (font != item.style) canvas.SetFont(grid.fonts[(font = item.style) - 1]);
        canvas.Text(grid.At(item.from), item.text);
        break;
      case Item::Line: {
        if (pen != item.style) canvas.SetPen(kPens[pen = item.style]);
        const auto [from, to] = RuleOf(item, grid, clear);
        canvas.Line(from, to);
        break;
      }
      case Item::Band: {
        const auto [from, to] = Ends{grid.At(item.from), grid.At(item.to)};
        canvas.Fill({from.x, from.y, to.x, to.y});
        break;
      }
    }
  }
}

}  // namespace

PrintOutput::PrintOutput(platform::Printer& printer, std::vector<CharGrid> grids, PageRange pages, std::function<bool()> stopped)
    : printer_(printer), grids_(std::move(grids)), pages_(pages), stopped_(std::move(stopped)) {}

PrintOutput::~PrintOutput() {
  if (outcome_ == Outcome::Done) printer_.Abort();
}

void PrintOutput::Begin(std::string_view title, Grid grid) {
  title_ = title;
  grid_ = &grids_.at(static_cast<std::size_t>(grid));
  outcome_ = Outcome::Empty;
}

bool PrintOutput::GiveUp(Outcome why) {
  if (outcome_ == Outcome::Done) printer_.Abort();
  outcome_ = why;
  return false;
}

bool PrintOutput::Add(const Page& page) {
  if (outcome_ == Outcome::Stopped || outcome_ == Outcome::Failed) return false;
  const bool printed = pages_.Has(page.number);
  if (printed && outcome_ == Outcome::Done && !printer_.NewPage()) return GiveUp(Outcome::Failed);
  if (stopped_ && stopped_()) return GiveUp(Outcome::Stopped);
  if (!printed) return true;
  if (outcome_ == Outcome::Empty && !printer_.Begin(title_)) return GiveUp(Outcome::Failed);
  outcome_ = Outcome::Done;
  Draw(page, *grid_, printer_.Page());
  return true;
}

Outcome PrintOutput::End() {
  const Outcome outcome = std::exchange(outcome_, Outcome::Empty);
  return outcome == Outcome::Done && !printer_.End() ? Outcome::Failed : outcome;
}

DisplayOutput::DisplayOutput(std::string_view fileName, CharGrid screen, PageRange pages)
    : fileName_(fileName), screen_(screen), pages_(pages) {}

void DisplayOutput::Begin(std::string_view, Grid) { records_.clear(); }

bool DisplayOutput::Add(const Page& page) {
  if (!pages_.Has(page.number)) return true;
  for (const Item& item : page.items) {
    if (item.kind == Item::Band) continue;
    DisplayLineRecord record = {};
    const bool isText = item.kind == Item::Text;
    auto [from, to] = RuleOf(item, screen_, {isText ? 0 : 2, 0});
    record.page = page.number;
    record.kind = isText ? DisplayLineRecord::Text : DisplayLineRecord::Line;
    record.x1 = from.x;
    record.y1 = from.y - item.from.dots;
    if (isText) {
      record.style = item.style + (item.onBand ? 10 : 0);
      record.text.set(item.text);
    } else {
      record.style = item.style == kSeparator ? kDotted : item.style;
      record.x2 = to.x;
      record.y2 = to.y - item.to.dots;
    }
    const auto bytes = BytesOf(record);
    records_.insert(records_.end(), bytes.begin(), bytes.end());
  }
  return true;
}

Outcome DisplayOutput::End() { return platform::Replace(fileName_, records_) ? Outcome::Done : Outcome::Failed; }

}  // namespace report

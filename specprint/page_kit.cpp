#include "specprint/page_kit.h"

#include <span>

#include "common/core/text.h"

namespace specprint {

namespace {

std::string AnchoredText(int word, std::span<const char* const> texts, int cells) {
  const CodedCount count = CodedCount::Of(word);
  const bool known = count.code >= rule::kNoneAnchored && count.code <= rule::kNumberAnchored;
  return Padded(known ? Format(texts[count.code], count.number) : "", cells);
}

}  // namespace

report::Page TitledPage(int number) {
  report::Page page;
  page.Text({50, 0}, report::Font::Double, "※　躯　体　積　算　仕　様　書　" + FullWidth(std::to_string(number)) + "　※");
  return page;
}

std::string LengthText(const EstimationSpec& spec, LengthSpec length) {
  const int value = static_cast<std::int16_t>(length.value());
  std::string text;
  switch (length.mode()) {
    case LengthSpec::kSymbol:
      if (value >= LengthSpec::kGeneral && value <= LengthSpec::kLap) text = "  " + std::string(spec.anchorageSymbol[value - 1].view());
      break;
    case LengthSpec::kDiameters: text = Format(" %2dd ", value); break;
    case LengthSpec::kMillimetres: text = Format("%4d ", value); break;
    case LengthSpec::kHook: text = Format("ﾌ%3dﾟ", value); break;
    case LengthSpec::kBeamDepth: return Padded("D'", 5);
  }
  return Padded(value == 0 ? "" : text, 5);
}

std::string BendText(int codedCount) {
  constexpr const char* kTexts[] = {"全部折曲げず", "全部折曲げる", "半数折曲げる", "1/3 本折曲げ", " %2d 本以上"};
  return AnchoredText(codedCount, kTexts, 12);
}

std::string PassThroughText(int codedCount) {
  constexpr const char* kTexts[] = {"通せるものはすべて引通す。", "すべて定着させる。", "１／２以上を定着させる。",
                                    "１／３以上を定着させる。", " %2d 本以上を定着させる。"};
  return AnchoredText(codedCount, kTexts, 26);
}

std::string FullWidth(std::string_view number) {
  constexpr std::string_view kHalf = "0123456789.-", kFull = "０１２３４５６７８９．－";
  std::string text;
  for (const char sign : number) text += kFull.substr(2 * kHalf.find(sign), 2);
  return text;
}

Half Half::Lowered() const {
  Half half = *this;
  half.lowered_ = true;
  return half;
}

void Half::Heading(int row, const char* text) const { page_.Text({column_, row}, report::Font::Heading, text); }

void Half::Text(int column, int row, std::string text) const {
  page_.Text({column, row, lowered_ ? 22 : 0, 45}, report::Font::Cell, std::move(text));
}

void Half::Legend(int column, int row, std::initializer_list<const char*> lines) const {
  for (const char* line : lines) Text(column, row++, line);
}

report::Place Half::RulePlace(int column, int row) const { return {column, row, lowered_ ? 12 : -10, 45}; }

void Half::Rule(Frame line) const { page_.Line(RulePlace(line.left, line.top), RulePlace(line.right, line.bottom), report::Rule::Thick); }

void Half::RulesAbove(Frame rows) const {
  for (int row = rows.top; row <= rows.bottom; ++row) Rule({rows.left, rows.right, row, row});
}

void Half::Table(Frame frame, std::initializer_list<int> columns, std::initializer_list<int> rows) const {
  page_.Box(RulePlace(frame.left, frame.top), RulePlace(frame.right, frame.bottom), report::Rule::Thick);
  for (const int row : rows) Rule({frame.left, frame.right, row, row});
  for (const int column : columns) Rule({column, column, frame.top, frame.bottom});
}

void Half::Table(Frame frame, std::initializer_list<int> columns) const {
  Table(frame, columns, {});
  RulesAbove({frame.left, frame.right, frame.top + 1, frame.bottom - 1});
}

}  // namespace specprint

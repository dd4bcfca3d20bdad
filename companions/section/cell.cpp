#include "companions/section/cell.h"

#include <algorithm>

#include "common/core/number.h"
#include "companions/section/bar_text.h"
#include "platform/charset.h"

namespace {

constexpr int kLongest = 32767, kLeastPitch = 10, kMostPitch = 9999, kMostBars = 654;
constexpr int kWholeWall = 10000;  // a wall's spacing: so many bars, not a pitch

struct Halves {  // of a word
  int low, high;
  static Halves Of(int word) { return {word & 0xFFFF, static_cast<int>(static_cast<unsigned>(word) >> 16)}; }
  int Word() const { return high << 16 | low; }
};

BarText BarsAndGroup(int word) {
  const auto [bars, group] = Halves::Of(word);
  return {.count = bars / 100, .size = {bars % 100, group}, .second = {}};
}
int CountedWord(const BarText& bars) { return Halves{bars.count * 100 + bars.size.diameter, bars.size.group}.Word(); }

std::string Known(const Cell& cell, const BarText& bars, bool counted, bool pitched) {  // what is missing or too much
  if (counted && (bars.count < 1 || bars.count > kMostBars)) return Format("本数は、1～%d の範囲内で入力して下さい。", kMostBars);
  if (pitched && (bars.pitch < kLeastPitch || bars.pitch > kMostPitch))
    return Format("ピッチは、%d～%d の範囲内で入力して下さい。\n\n    例：D10@200", kLeastPitch, kMostPitch);
  if (!pitched && bars.pitch) return "ここでは、ピッチは入力出来ません。";
  const bool alternating = cell.kind == Cell::Mesh || cell.kind == Cell::WallMesh || cell.kind == Cell::NumberedMesh;
  if (bars.second.diameter && !alternating) return "ここでは、径は１種類です。";
  if (cell.plain && (bars.size.group || bars.second.group)) return "ここでは、一般の鉄筋だけです。";
  return "";
}

std::string WriteCounted(const CellTexts& texts, const Cell& cell, std::string_view text, SectionImage& section) {
  const std::string half = platform::HalfWidth(text);
  const std::size_t plus = half.find('+');
  BarText found[2];
  if (plus != half.npos && !cell.with) return "ここでは、径は１種類です。";
  for (int i = plus == 0 ? 1 : 0; i < (plus == half.npos ? 1 : 2); ++i) {
    std::string fault;
    const auto bars = ReadBars(texts.spec, i ? half.substr(plus + 1) : half.substr(0, plus), fault);
    if (bars) fault = Known(cell, *bars, true, false);
    if (!fault.empty()) return fault;
    found[i] = *bars;
  }
  section.Word(cell.at) = CountedWord(found[0]);
  if (cell.with) section.Word(cell.with) = CountedWord(found[1]);
  return "";
}

std::string WriteNumbered(const CellTexts& texts, const Cell& cell, std::string_view text, SectionImage& section) {
  std::string fault;
  const auto bars = ReadBars(texts.spec, text, fault);
  if (bars) fault = Known(cell, *bars, true, false);
  if (!fault.empty()) return fault;
  section.Word(cell.at) = cell.kind == Cell::NumberedMesh ? bars->size.diameter * 100 + bars->second.diameter : bars->size.diameter;
  section.Word(cell.with) = bars->count;
  return "";
}

std::string WritePitched(const CellTexts& texts, const Cell& cell, std::string_view text, SectionImage& section) {
  std::string fault;
  const auto read = ReadBars(texts.spec, text, fault);
  if (!read) return fault;
  const BarText& bars = *read;
  const bool wholeWall = cell.kind == Cell::WallMesh && bars.count > 0;
  fault = Known(cell, bars, wholeWall, !wholeWall);
  if (!fault.empty()) return fault;
  if (bars.count && (cell.kind == Cell::Mesh || cell.kind == Cell::Pitched || cell.single)) return "ここでは、本数は入力出来ません。";
  if (bars.count > kMostBars) return Format("本数は、1～%d の範囲内で入力して下さい。", kMostBars);
  section.Word(cell.pitch) = wholeWall ? kWholeWall + bars.count : bars.pitch;
  const int d = bars.size.diameter;
  switch (cell.kind) {
    case Cell::Hoops: {
      const int shape = std::max(Halves::Of(section.Word(cell.at)).low / 100, 1);
      section.Word(cell.at) = Halves{shape * 100 + d, bars.size.group}.Word();
      if (!cell.single) section.Word(cell.with) = Halves{Halves::Of(section.Word(cell.with)).low, bars.count}.Word();
      break;
    }
    case Cell::Ties: section.Word(cell.at) = std::max(bars.count, 1) * 100 + d; break;
    case Cell::Pitched: section.Word(cell.at) = d; break;
    default: section.Word(cell.at) = d * 100 + bars.second.diameter;
  }
  return "";
}

// Lengths

constexpr int kHooks[] = {0, 90, 135, 180};

int SymbolNumber(const EstimationSpec& spec, std::string_view symbol) {  // 0: none
  int inOtherLetters = 0;
  for (int i = 0; i < 3 && !symbol.empty(); ++i) {
    if (symbol == spec.anchorageSymbol[i].view()) return i + 1;
    if (Capitals(symbol) == Capitals(spec.anchorageSymbol[i].view())) inOtherLetters = i + 1;
  }
  return inOtherLetters;
}
std::string SymbolName(const EstimationSpec& spec, int number) {
  return number >= 1 && number <= 3 ? std::string(spec.anchorageSymbol[number - 1].view()) : "";
}

bool IsNumber(std::string_view text) { return !text.empty() && text.size() <= 5 && text.find_first_not_of("0123456789") == text.npos; }

std::string ReadExtension(const EstimationSpec& spec, int word) {
  enum { Millimetres, Diameters, Symbol };
  const auto [low, mode] = Halves::Of(word);
  const int value = low % 10000, hook = low / 10000;
  std::string text = mode == Symbol ? SymbolName(spec, value) : Format(mode == Diameters ? "%dd" : "%d", value);
  if (hook >= 1 && hook <= 3) text += Format("+%d", kHooks[hook]);
  return word == 0 ? "" : text;
}

std::optional<int> ExtensionWord(const EstimationSpec& spec, std::string half) {
  int hook = 0, mode = 0;
  if (const std::size_t plus = half.find('+'); plus != half.npos) {
    const auto* const found = std::ranges::find(kHooks, Number(half.substr(plus + 1)));
    hook = static_cast<int>(found - kHooks);
    if (hook < 1 || hook > 3) return std::nullopt;
    half.resize(plus);
  }
  if (const int symbol = SymbolNumber(spec, half)) return Halves{hook * 10000 + symbol, 2}.Word();
  if (half.ends_with('d') || half.ends_with('D')) half.pop_back(), mode = 1;
  if (!IsNumber(half) || Number(half) > kMostPitch) return std::nullopt;
  return Halves{hook * 10000 + Number(half), mode}.Word();
}

std::string WriteLength(const EstimationSpec& spec, const Cell& cell, std::string_view text, SectionImage& section) {
  const std::string half = platform::HalfWidth(text);
  I32& word = section.Word(cell.at);
  if (cell.kind == Cell::Extension) {
    const auto extension = ExtensionWord(spec, half);
    if (!extension) return "入力エラー！\n\n    例：200、40d、L2、200+90（フック）";
    word = *extension;
    return "";
  }
  if (cell.kind == Cell::Length && SymbolNumber(spec, half)) {
    word = -SymbolNumber(spec, half);
    return "";
  }
  if (cell.kind == Cell::Corner) {
    const std::size_t by = std::min(half.find_first_of("xX"), half.size());
    const std::string one = half.substr(0, by), other = by < half.size() ? half.substr(by + 1) : one;
    if (!IsNumber(one) || !IsNumber(other) || Number(one) > kLongest || Number(other) > kLongest) return "入力エラー！\n\n    例：50x80";
    word = Number(one);
    section.Word(cell.with) = Number(other);
    return "";
  }
  const int most = cell.kind == Cell::HoopShape || cell.kind == Cell::PieceCount ? cell.most : kLongest;
  if (!IsNumber(half) || Number(half) > most) return Format("0～%d の範囲内で入力して下さい。", most);
  const auto [low, high] = Halves::Of(word);
  if (cell.kind == Cell::PieceLength)
    word = Halves{Number(half), high}.Word();
  else if (cell.kind == Cell::PieceCount)
    word = Halves{low, Number(half)}.Word();
  else if (cell.kind == Cell::HoopShape)
    word = Halves{Number(half) * 100 + low % 100, high}.Word();
  else
    word = Number(half);
  return "";
}

std::string NumberText(int value) { return value ? std::to_string(value) : ""; }

}  // namespace

std::string CellTexts::Read(const Cell& cell, const SectionImage& section) const {
  const int word = cell.kind ? section.Word(cell.at) : 0;
  const auto [low, high] = Halves::Of(word);
  switch (cell.kind) {
    case Cell::Millimetres: return NumberText(word);
    case Cell::PieceLength: return NumberText(low);
    case Cell::PieceCount: return NumberText(high);
    case Cell::HoopShape: return NumberText(low / 100);
    case Cell::Corner: return word ? Format("%dx%d", word, section.Word(cell.with)) : "";
    case Cell::Length: return word < 0 ? SymbolName(spec, -word) : NumberText(word);
    case Cell::Extension: return ReadExtension(spec, word);
    case Cell::Bars: {
      const std::string bars = WriteBars(spec, BarsAndGroup(word));
      const std::string more = cell.with ? WriteBars(spec, BarsAndGroup(section.Word(cell.with))) : "";
      return more.empty() ? bars : bars + "+" + more;
    }
    case Cell::Numbered: return WriteBars(spec, {.count = section.Word(cell.with), .size = {word}, .second = {}});
    case Cell::NumberedMesh: return WriteBars(spec, {.count = section.Word(cell.with), .size = {word / 100}, .second = {word % 100}});
    case Cell::Hoops:
      return WriteBars(spec, {.count = cell.single ? 0 : Halves::Of(section.Word(cell.with)).high,
                              .size = {low % 100, high},
                              .second = {},
                              .pitch = section.Word(cell.pitch) % 10000});
    case Cell::Ties:
      return WriteBars(spec,
                       {.count = word / 100 > 1 ? word / 100 : 0, .size = {word % 100}, .second = {}, .pitch = section.Word(cell.pitch)});
    case Cell::Pitched: return WriteBars(spec, {.size = {word % 100}, .second = {}, .pitch = section.Word(cell.pitch)});
    case Cell::Mesh:
    case Cell::WallMesh: {
      const int spacing = section.Word(cell.pitch);
      const bool wholeWall = cell.kind == Cell::WallMesh && spacing / kWholeWall == 1;
      return WriteBars(spec, {.count = wholeWall ? spacing % kWholeWall : 0,
                              .size = {word / 100},
                              .second = {word % 100},
                              .pitch = wholeWall ? 0 : spacing % kWholeWall});
    }
    default: return "";
  }
}

std::string CellTexts::Write(const Cell& cell, std::string_view text, SectionImage& section) const {
  if (text.empty()) {
    const auto [low, high] = Halves::Of(section.Word(cell.at));
    section.Word(cell.at) = cell.kind == Cell::PieceLength  ? Halves{0, high}.Word()
                            : cell.kind == Cell::PieceCount ? Halves{low, 0}.Word()
                            : cell.kind == Cell::HoopShape  ? Halves{low % 100, high}.Word()
                                                            : 0;
    if (cell.pitch) section.Word(cell.pitch) = 0;
    if (cell.with) section.Word(cell.with) = 0;
    return "";
  }
  switch (cell.kind) {
    case Cell::Bars: return WriteCounted(*this, cell, text, section);
    case Cell::Numbered:
    case Cell::NumberedMesh: return WriteNumbered(*this, cell, text, section);
    case Cell::Hoops:
    case Cell::Mesh:
    case Cell::WallMesh:
    case Cell::Ties:
    case Cell::Pitched: return WritePitched(*this, cell, text, section);
    default: return WriteLength(spec, cell, text, section);
  }
}

int LineOf(const Cell& cell, const SectionImage& section) {
  const int word = section.Word(cell.at), code = cell.digit ? word / cell.digit % 10 : word;
  if (cell.kind == Cell::TallyGroup) return code;
  const auto found = std::ranges::find(cell.choices, code, &Choice::code);
  if (found != cell.choices.end()) return static_cast<int>(found - cell.choices.begin());
  return cell.open && code > 0 ? static_cast<int>(cell.choices.size()) - 1 : -1;
}

void TakeLine(const Cell& cell, int line, SectionImage& section) {
  I32& word = section.Word(cell.at);
  const int code = cell.kind == Cell::TallyGroup ? line : cell.choices[static_cast<std::size_t>(line)].code;
  word = cell.digit ? word + (code - word / cell.digit % 10) * cell.digit : code;
}

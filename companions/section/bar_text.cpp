#include "companions/section/bar_text.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "platform/charset.h"

namespace {

constexpr int kGroups = 5;

struct Reader {
  std::string_view rest;

  bool Take(char sign) {
    if (!rest.starts_with(sign)) return false;
    rest.remove_prefix(1);
    return true;
  }
  std::string_view TakeWhile(bool digits) {
    const auto end = std::ranges::find_if(rest, [&](char c) { return (c >= '0' && c <= '9') != digits; });
    const std::string_view taken(rest.begin(), end);
    rest.remove_prefix(taken.size());
    return taken;
  }
  int TakeNumber() { return Number(TakeWhile(true).substr(0, 6)); }
};

// The symbol of the estimation specification that was typed: as it stands, else in other letters
std::optional<std::string_view> FindSymbol(const EstimationSpec& spec, std::string_view typed) {
  std::optional<std::string_view> found;
  for (const auto* symbols : {&spec.mainBarSymbol, &spec.hoopSymbol}) {
    for (const auto& symbol : *symbols) {
      if (symbol.view() == typed) return typed;
      if (!found && Capitals(symbol.view()) == Capitals(typed)) found = symbol.view();
    }
  }
  return found;
}

std::optional<BarSize> FindSize(const EstimationSpec& spec, std::string_view typed, int diameter) {
  const std::optional<std::string_view> symbol = FindSymbol(spec, typed);
  const bool usual = typed.empty() || (!symbol && Capitals(typed) == "D");  // the first group, whatever it is called
  for (int group = 0; group < kGroups; ++group) {
    const bool ordinary = symbol == spec.mainBarSymbol[group].view() || (group == 0 && usual);
    if (ordinary && FindDiameterIndex(diameter, group, spec)) return BarSize{diameter, group};
    if (symbol == spec.hoopSymbol[group].view() && FindHighStrengthDiameterIndex(diameter, group, spec))
      return BarSize{diameter, group + kGroups};
  }
  return std::nullopt;
}

std::string Name(const EstimationSpec& spec, BarSize size) {
  const std::string_view symbol = size.group < kGroups       ? spec.mainBarSymbol[size.group].view()
                                  : size.group < 2 * kGroups ? spec.hoopSymbol[size.group - kGroups].view()
                                                             : std::string_view();
  return std::string(symbol) + std::to_string(size.diameter);
}

}  // namespace

std::string Capitals(std::string_view text) {
  std::u16string characters = platform::ToUnicode(text);
  for (char16_t& c : characters)
    if (c >= u'a' && c <= u'z') c -= u'a' - u'A';
  return platform::ToSjis(characters);
}

std::optional<BarText> ReadBars(const EstimationSpec& spec, std::string_view text, std::string& fault) {
  const std::string half = platform::HalfWidth(text);
  Reader reader{half};
  BarText bars;
  const std::size_t dash = half.find('-');
  if (dash != half.npos && half.find_first_not_of("0123456789") == dash) {
    bars.count = reader.TakeNumber();
    reader.Take('-');
  }
  for (BarSize* size : {&bars.size, &bars.second}) {
    if (size == &bars.second && (reader.rest.empty() || reader.rest.front() == '@')) break;
    const std::string_view symbol = reader.TakeWhile(false);
    const int diameter = reader.TakeNumber();
    const auto found = FindSize(spec, symbol, diameter);
    if (!found) {
      fault = diameter ? Format("%s%d は、積算仕様にない鉄筋です。", std::string(symbol).c_str(), diameter) : "鉄筋の径を入力して下さい。";
      return std::nullopt;
    }
    *size = *found;
  }
  if (reader.Take('@')) bars.pitch = reader.TakeNumber();
  if (reader.rest.empty()) return bars;
  fault = "入力エラー！";
  return std::nullopt;
}

std::string WriteBars(const EstimationSpec& spec, const BarText& bars) {
  if (bars.size.diameter == 0) return "";
  std::string text = bars.count ? Format("%d-", bars.count) : "";
  text += Name(spec, bars.size);
  if (bars.second.diameter) text += Name(spec, bars.second);
  if (bars.pitch) text += Format("@%d", bars.pitch);
  return text;
}

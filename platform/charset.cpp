#include "platform/charset.h"

#include <iconv.h>

#include <algorithm>
#include <array>
#include <stdexcept>
#include <vector>

#include "common/core/sjis.h"

namespace platform {
namespace {

constexpr char16_t kNothing = 0xFFFD;  // shown for bytes that are no character

struct Likeness {
  char16_t typed, held;
};
constexpr Likeness kLikenesses[] = {
    // what input methods and other systems write for characters that the page holds elsewhere
    {0x301C, 0xFF5E}, {0x2212, 0xFF0D}, {0x2016, 0x2225}, {0x2014, 0x2015}, {0x00A2, 0xFFE0},
    {0x00A3, 0xFFE1}, {0x00AC, 0xFFE2}, {0x00A5, 0x005C}, {0x203E, 0x007E},
};

struct Page {
  std::vector<char16_t> unicode = std::vector<char16_t>(0x10000, kNothing);  // of one byte, or of lead byte * 256 + second byte
  std::vector<std::uint16_t> sjis = std::vector<std::uint16_t>(0x10000);     // 0: the page lacks it

  Page() {
    const iconv_t system = iconv_open("UTF-16LE", "CP932");
    if (system == iconv_t(-1)) throw std::runtime_error("the system cannot convert code page 932");
    // The same character may stand three times: NEC's selection of IBM's (ED, EE) comes last, else the lowest code is the usual one.
    for (int lead = 0; lead <= 0xFF; ++lead)
      if (lead != 0xED && lead != 0xEE) Take(system, lead);
    Take(system, 0xED);
    Take(system, 0xEE);
    iconv_close(system);
    for (const auto& [typed, held] : kLikenesses) sjis[typed] = sjis[held];
  }

 private:
  void Take(iconv_t system, int lead) {
    if (!IsLeadByte(lead)) return Take(system, lead, {char(lead)});
    for (int second = 0x40; second <= 0xFC; ++second) Take(system, lead << 8 | second, {char(lead), char(second)});
  }

  void Take(iconv_t system, int code, std::string bytes) {
    char16_t character;
    char *from = bytes.data(), *to = reinterpret_cast<char*>(&character);
    std::size_t left = bytes.size(), room = sizeof character;
    iconv(system, nullptr, nullptr, nullptr, nullptr);
    if (iconv(system, &from, &left, &to, &room) == std::size_t(-1)) return;
    unicode[code] = character;
    if (!sjis[character]) sjis[character] = code;
  }
};

const Page& ThePage() {
  static const Page page;
  return page;
}

std::u16string WithMarksJoined(std::u16string_view unicode) {
  constexpr char16_t kVoiced = 0x3099, kHalfVoiced = 0x309A, kKatakana = u'ア' - u'あ';
  constexpr std::u16string_view kTakeBoth = u"はひふへほ", kTakeOne = u"かきくけこさしすせそたちつてとゝ";
  std::u16string joined;
  for (const char16_t character : unicode) {
    const char16_t kana = joined.empty() ? u'\0' : joined.back(), hiragana = kana >= u'ァ' ? kana - kKatakana : kana;
    const bool both = kTakeBoth.find(hiragana) != kTakeBoth.npos;
    if (character == kVoiced && kana == u'ウ')
      joined.back() = u'ヴ';
    else if (character == kVoiced && (both || kTakeOne.find(hiragana) != kTakeOne.npos))
      joined.back() += 1;  // the page of the characters has them in this order
    else if (character == kHalfVoiced && both)
      joined.back() += 2;
    else
      joined += character;
  }
  return joined;
}

std::u16string Decoded(std::string_view utf8) {
  constexpr std::array<char32_t, 4> kLowest = {0, 0x80, 0x800, 0x10000};  // of 1 to 4 bytes
  std::u16string unicode;
  for (std::size_t at = 0; at < utf8.size();) {
    const unsigned char first = utf8[at++];
    const int length = first < 0x80 ? 1 : first < 0xC0 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    char32_t character = length > 1 ? first & 0x7F >> length : first;
    int taken = 1;
    for (; taken < length && at < utf8.size() && (utf8[at] & 0xC0) == 0x80; ++taken) character = character << 6 | (utf8[at++] & 0x3F);
    const bool known = taken == length && character >= kLowest[length - 1] && character <= 0xFFFF;
    unicode += known ? char16_t(character) : kNothing;
  }
  return unicode;
}

}  // namespace

std::u16string ToUnicode(std::string_view sjis) {
  const Page& page = ThePage();
  std::u16string unicode;
  unicode.reserve(sjis.size());
  for (std::size_t at = 0; at < sjis.size(); ++at) {
    unsigned code = static_cast<unsigned char>(sjis[at]);
    if (IsLeadByte(code) && at + 1 < sjis.size() && static_cast<unsigned char>(sjis[at + 1]) >= 0x40)
      code = code << 8 | static_cast<unsigned char>(sjis[++at]);
    unicode += page.unicode[code];
  }
  return unicode;
}

std::string ToSjis(std::u16string_view unicode) {
  const Page& page = ThePage();
  std::string sjis;
  sjis.reserve(unicode.size() * 2);
  for (const char16_t character : WithMarksJoined(unicode)) {
    const unsigned code = page.sjis[character];
    if (code > 0xFF) sjis += char(code >> 8);
    if (code || !character) sjis += char(code);
  }
  return sjis;
}

std::string ToUtf8(std::string_view sjis) {
  std::string utf8;
  for (const char16_t c : ToUnicode(sjis)) {
    if (c < 0x80) {
      utf8 += char(c);
      continue;
    }
    if (c < 0x800) {
      utf8 += char(0xC0 | c >> 6);
    } else {
      utf8 += char(0xE0 | c >> 12);
      utf8 += char(0x80 | (c >> 6 & 0x3F));
    }
    utf8 += char(0x80 | (c & 0x3F));
  }
  return utf8;
}

std::string FromUtf8(std::string_view utf8) { return ToSjis(Decoded(utf8)); }

bool SameSpelling(std::string_view utf8, std::string_view other) {
  const auto small = [](char16_t c) { return c >= u'A' && c <= u'Z' ? c + (u'a' - u'A') : +c; };
  return std::ranges::equal(WithMarksJoined(Decoded(utf8)), WithMarksJoined(Decoded(other)), {}, small, small);
}

std::string HalfWidth(std::string_view text) {
  std::u16string characters = ToUnicode(text);
  std::erase_if(characters, [](char16_t c) { return c == u' ' || c == u'　'; });
  for (char16_t& c : characters)
    if (c >= u'！' && c <= u'～') c -= u'！' - u'!';
  return ToSjis(characters);
}

std::u16string PlainNumber(std::u16string_view typed) {
  constexpr std::u16string_view kWide = u"０１２３４５６７８９＋－\u2212ー．。　", kPlain = u"0123456789+---.. ";
  static_assert(kWide.size() == kPlain.size());
  std::u16string plain(typed);
  for (char16_t& sign : plain) {
    if (const std::size_t at = kWide.find(sign); at != kWide.npos) sign = kPlain[at];
    if (kPlain.find(sign) == kPlain.npos) return std::u16string(typed);
  }
  return plain;
}

}  // namespace platform

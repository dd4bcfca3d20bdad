#include "platform/charset.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(Charset, GoesBothWays) {
  const struct {
    std::string sjis;
    std::u16string unicode;
  } cases[] = {
      {"AW09 \\~", u"AW09 \\~"},
      {"表ｷｰﾌﾟﾗﾝ", u"\u8868\uFF77\uFF70\uFF8C\uFF9F\uFF97\uFF9D"},      // half-width katakana are one byte
      {"\uE3BA\uE3AC", u"\uE3BA\uE3AC"},                                // key sign, cubic metre
      {"\xF0\x40\xF9\xFC", u"\uE000\uE757"},                            // first and last user-defined character
      {"～－∥―￠￡￢", u"\uFF5E\uFF0D\u2225\u2015\uFFE0\uFFE1\uFFE2"},  // where systems differ
      {"①Ⅳ㈱髙﨑", u"\u2460\u2163\u3231\u9AD9\uFA11"},                  // makers' extensions
  };
  for (const auto& [sjis, unicode] : cases) {
    EXPECT_EQ(ToUnicode(sjis), unicode);
    EXPECT_EQ(ToSjis(unicode), sjis);
    EXPECT_EQ(FromUtf8(ToUtf8(sjis)), sjis);
  }
  EXPECT_EQ(ToUtf8("表A"), "\xE8\xA1\xA8\x41");
}

TEST(Charset, TakesWhatInputMethodsWrite) {
  EXPECT_EQ(ToSjis(u"\u301C\u2212\u2016\u2014\u00A2\u00A3\u00AC\u00A5\u203E"), "～－∥―￠￡￢\\~");
  EXPECT_EQ(ToSjis(u"A\u00FC\U0001F3E0B"), "AB");  // what the page lacks is left out
  EXPECT_EQ(ToSjis(u"カ\u3099ート\u3099ヒ\u3099ル ハ\u309Aウ\u3099は\u3099ヽ\u3099か\u309A"), "ガードビル パヴばヾか");
}

TEST(Charset, DamagedTextStaysReadable) {
  EXPECT_EQ(ToUnicode("柱\x92"), u"\u67F1\uFFFD");  // half a character at the end
  EXPECT_EQ(ToUnicode("\x92\nA"), u"\uFFFD\nA");    // and before a line's end
  EXPECT_EQ(FromUtf8("\xC0\xAF"
                     "A\xE8\xA1"
                     "B\xBF"),
            "AB");  // no other spelling of "/"
}

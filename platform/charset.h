// Between the Shift-JIS of the suite and the Unicode of the system. User-defined characters (F040 to F9FC) go both ways.
#pragma once
#include <string>
#include <string_view>

namespace platform {

std::u16string ToUnicode(std::string_view sjis);
std::string ToSjis(std::u16string_view unicode);  // what the page lacks is left out
std::string ToUtf8(std::string_view sjis);        // file names, logs of tests
std::string FromUtf8(std::string_view utf8);
// Some systems write ガ as カ and a mark of its own: it becomes one character of ours, and such names are the same, as with capitals
bool SameSpelling(std::string_view utf8, std::string_view other);

// An input method that was left on makes "－３００" of a number: that becomes "-300", sign for sign. Any other text stays as it is.
std::u16string PlainNumber(std::u16string_view typed);
std::string HalfWidth(std::string_view text);  // for numbers with letters, "４０ｄ": letters and signs too, and without blanks

}  // namespace platform

// Texts of the toolkit
#pragma once
#include <QString>

#include "platform/charset.h"

namespace platform {

inline QString ToQt(std::string_view sjis) {
  const std::u16string text = ToUnicode(sjis);
  return QString::fromUtf16(text.data(), static_cast<qsizetype>(text.size()));
}
inline std::string FromQt(QStringView text) { return ToSjis({text.utf16(), static_cast<std::size_t>(text.size())}); }

}  // namespace platform

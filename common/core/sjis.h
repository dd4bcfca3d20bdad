// Fixed-width text fields in Shift-JIS (code page 932)
#pragma once
#include <algorithm>
#include <cstddef>
#include <string_view>

constexpr bool IsLeadByte(unsigned char byte) { return (byte >= 0x81 && byte <= 0x9F) || (byte >= 0xE0 && byte <= 0xFC); }
std::string_view CutText(std::string_view text, std::size_t bytes);  // its beginning, without half a character at the end
void StoreText(char* field, std::size_t size, std::string_view text);

template <std::size_t N>
struct Sjis {  // zero-terminated code page 932 text; view() also takes a full field
  char bytes[N];
  std::string_view view() const { return {bytes, static_cast<std::size_t>(std::find(bytes, bytes + N, '\0') - bytes)}; }
  void set(std::string_view text) { StoreText(bytes, N, text); }  // at most N - 1 bytes, never half a character, the rest zeros
};

// Little-endian numbers without alignment: what the project files are made of
#pragma once
#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>
#include <type_traits>

template <class T>
struct Le {  // little-endian number without alignment
  unsigned char bytes[sizeof(T)];
  operator T() const {
    T value;
    std::memcpy(&value, bytes, sizeof value);
    return value;
  }
  Le& operator=(T value) {
    std::memcpy(bytes, &value, sizeof value);
    return *this;
  }
};
static_assert(std::endian::native == std::endian::little);
using I16 = Le<std::int16_t>;
using U16 = Le<std::uint16_t>;
using I32 = Le<std::int32_t>;
using U32 = Le<std::uint32_t>;
using F64 = Le<double>;

template <std::size_t N>
using Gap = std::array<unsigned char, N>;  // carried unchanged

template <class R>
concept Record = std::is_trivially_copyable_v<R> && alignof(R) == 1;
template <class R, std::size_t Size>
concept Image = Record<R> && sizeof(R) == Size;

template <Record R>
std::span<std::byte> BytesOf(R& record) {
  return std::as_writable_bytes(std::span(&record, 1));
}
template <Record R>
std::span<const std::byte> BytesOf(const R& record) {
  return std::as_bytes(std::span(&record, 1));
}

// Names as the Parts build them: Shift-JIS, "\\", capitals or not
#pragma once
#include <cstddef>
#include <memory>
#include <span>
#include <string_view>

namespace platform {

class File {  // exclusive: a second open fails, in every program
 public:
  File();  // not open
  File(File&&) noexcept;
  File& operator=(File&&) noexcept;
  ~File();
  static File Existing(std::string_view name);  // to read and write
  static File New(std::string_view name);       // created, or emptied
  explicit operator bool() const;
  long long Size() const;
  long long Written() const;                                // when it was last written, to compare
  std::size_t Read(long long at, std::span<std::byte> to);  // bytes read
  bool Write(long long at, std::span<const std::byte> from);
  bool Cut(long long size);

 private:
  struct Opened;
  std::unique_ptr<Opened> file_;
};
bool Exists(std::string_view name);                                     // also while another program holds it open
bool Replace(std::string_view name, std::span<const std::byte> whole);  // the old file stays until the new one is complete
bool Rename(std::string_view name, std::string_view to);
bool Remove(std::string_view name);

}  // namespace platform

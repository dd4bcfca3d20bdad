// Names as the programs build them: Shift-JIS, "\\", capitals or not
#pragma once
#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class File {  // exclusive: a second open fails at once, in every program and in this one
 public:
  File();  // not open
  File(File&&) noexcept;
  File& operator=(File&&) noexcept;
  ~File();
  static File Existing(std::string_view name);  // to read and write; not open: in use, or missing if it does not exist
  static File ReadOnly(std::string_view name);  // an existing one, also when it is write-protected
  static File New(std::string_view name);       // created, or emptied
  static File Created(std::string_view name, std::span<const std::byte> whole);  // not open: there is one already, or no room
  explicit operator bool() const;
  long long Size() const;
  bool BearsItsName() const;                                // false: another one has taken its place, which this one does not see
  std::size_t Read(long long at, std::span<std::byte> to);  // bytes read; fewer than asked for and than the file has: it failed
  bool Write(long long at, std::span<const std::byte> from);
  bool Flush();  // what was written is on the disk
  bool Cut(long long size);
  bool Replace(std::span<const std::byte> whole);  // all or nothing, however the program ends; stays open and exclusive

 private:
  struct Opened;
  explicit File(std::unique_ptr<Opened> file);
  std::unique_ptr<Opened> file_;
};
bool Exists(std::string_view name);                                     // also while another program holds it open
long long Written(std::string_view name);                               // when it was last written, to compare; 0: there is none
bool Replace(std::string_view name, std::span<const std::byte> whole);  // creates it when missing; false also when it is in use
bool Rename(std::string_view name, std::string_view to);                // in place of an older `to`; does not ask who holds them open
bool Remove(std::string_view name);
bool MakeFolder(std::string_view name);                     // with those above it; true also when it exists
bool IsWriteProtected(std::string_view name);               // it is there, but cannot be changed; a folder: takes no new file
std::vector<std::string> FoldersIn(std::string_view name);  // their bare names, sorted
std::string SystemPath(std::string_view name);              // the same file as the system names it, in UTF-8

}  // namespace platform

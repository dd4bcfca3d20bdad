#include "platform/file.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <utility>

#include "platform/charset.h"

namespace platform {
namespace {

// What `name` is called in its folder: itself, or an entry that differs only in its spelling.
std::string EntryOf(const std::string& folder, const std::string& name) {
  struct stat status;
  if (::lstat((folder + name).c_str(), &status) == 0) return name;
  std::string found = name;
  if (DIR* entries = ::opendir(folder.empty() ? "." : folder.c_str())) {
    while (const dirent* entry = ::readdir(entries))
      if (SameSpelling(entry->d_name, name)) found = entry->d_name;
    ::closedir(entries);
  }
  return found;
}

bool SameFile(const struct stat& one, const struct stat& other) { return one.st_dev == other.st_dev && one.st_ino == other.st_ino; }

bool Lock(int file) {  // a network folder gives a file that can't be written only to all its readers
  return ::flock(file, LOCK_EX | LOCK_NB) == 0 || (errno == EBADF && ::flock(file, LOCK_SH | LOCK_NB) == 0);
}

// An open file that nobody else has open, -1: none. Between opening and locking another program may have replaced or removed
// the file: only a lock on the file that bears the name now counts.
int OpenExclusive(const std::string& path, int mode) {
  for (;;) {
    int file = ::open(path.c_str(), mode | O_RDWR | O_CLOEXEC, 0666);  // also to read: so it can be locked everywhere
    if (file < 0 && mode == O_RDONLY) file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return -1;
    struct stat opened, named;
    const bool ours = Lock(file) && ::fstat(file, &opened) == 0 && S_ISREG(opened.st_mode);
    if (ours && ::stat(path.c_str(), &named) == 0 && SameFile(opened, named)) return file;
    ::close(file);
    if (!ours) return -1;
  }
}

bool WriteAll(int file, long long at, std::span<const std::byte> from) {
  while (!from.empty()) {
    const ssize_t written = ::pwrite(file, from.data(), from.size(), at);
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    from = from.subspan(written);
    at += written;
  }
  return true;
}

void KeepRights(int file, const struct stat& old) {
  // Only root can give a file to its old owner; in a shared folder it is the group's right to write that matters.
  [[maybe_unused]] const bool kept = ::fchown(file, old.st_uid, old.st_gid) == 0 || ::fchown(file, uid_t(-1), old.st_gid) == 0;
  ::fchmod(file, old.st_mode & 0777);
}

void FlushFolderOf(const std::string& path) {
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  const int entries = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (entries < 0) return;
  ::fsync(entries);
  ::close(entries);
}

// Puts a complete new file in the place of `old`, or where none is yet. Answers the new one, open and exclusive, -1: all is as it was.
int PutInPlace(const std::string& path, const struct stat* old, std::span<const std::byte> whole) {
  std::string beside;
  int file = -1;
  for (int number = 1; file < 0 && number <= 9; ++number) {  // one that a killed program left is taken again
    beside = path + ".new" + std::to_string(number);
    file = OpenExclusive(beside, O_RDWR | O_CREAT);
  }
  if (file < 0) return -1;
  if (old) KeepRights(file, *old);
  if (::ftruncate(file, 0) == 0 && WriteAll(file, 0, whole) && ::fsync(file) == 0) {
    // Where none is yet, one that another program has created meanwhile stays. Some network folders cannot promise that.
    const unsigned careful = old ? 0 : RENAME_NOREPLACE;
    if (::renameat2(AT_FDCWD, beside.c_str(), AT_FDCWD, path.c_str(), careful) == 0 ||
        (errno == EINVAL && ::rename(beside.c_str(), path.c_str()) == 0)) {
      FlushFolderOf(path);
      return file;
    }
  }
  ::unlink(beside.c_str());
  ::close(file);
  return -1;
}

}  // namespace

struct File::Opened {
  int number;
  std::string path;
  ~Opened() { ::close(number); }

  static std::unique_ptr<Opened> Make(std::string_view name, int mode) {
    std::string path = SystemPath(name);
    const int number = OpenExclusive(path, mode);
    return number < 0 ? nullptr : std::unique_ptr<Opened>(new Opened{number, std::move(path)});
  }
};

File::File() = default;
File::File(std::unique_ptr<Opened> file) : file_(std::move(file)) {}
File::File(File&&) noexcept = default;
File& File::operator=(File&&) noexcept = default;
File::~File() = default;

File File::Existing(std::string_view name) { return File(Opened::Make(name, O_RDWR)); }
File File::ReadOnly(std::string_view name) { return File(Opened::Make(name, O_RDONLY)); }

File File::New(std::string_view name) {
  File file(Opened::Make(name, O_RDWR | O_CREAT));
  return file && file.Cut(0) ? std::move(file) : File();
}

File File::Created(std::string_view name, std::span<const std::byte> whole) {
  if (Exists(name)) return {};
  std::string path = SystemPath(name);
  const int number = PutInPlace(path, nullptr, whole);
  return number < 0 ? File() : File(std::unique_ptr<Opened>(new Opened{number, std::move(path)}));
}

File::operator bool() const { return file_ != nullptr; }

long long File::Size() const {
  struct stat status;
  return file_ && ::fstat(file_->number, &status) == 0 ? status.st_size : 0;
}

bool File::BearsItsName() const {
  struct stat opened, named;
  return file_ && ::fstat(file_->number, &opened) == 0 && ::stat(file_->path.c_str(), &named) == 0 && SameFile(opened, named);
}

std::size_t File::Read(long long at, std::span<std::byte> to) {
  std::size_t done = 0;
  while (file_ && done < to.size()) {
    const ssize_t read = ::pread(file_->number, to.data() + done, to.size() - done, at + static_cast<long long>(done));
    if (read < 0 && errno == EINTR) continue;
    if (read <= 0) break;
    done += read;
  }
  return done;
}

bool File::Write(long long at, std::span<const std::byte> from) { return file_ && WriteAll(file_->number, at, from); }

bool File::Flush() { return file_ && ::fdatasync(file_->number) == 0; }

bool File::Cut(long long size) { return file_ && ::ftruncate(file_->number, size) == 0; }

bool File::Replace(std::span<const std::byte> whole) {
  struct stat old;
  if (!file_ || ::fstat(file_->number, &old) != 0) return false;
  const int replaced = PutInPlace(file_->path, &old, whole);
  if (replaced < 0) return false;
  ::close(std::exchange(file_->number, replaced));
  return true;
}

bool Exists(std::string_view name) {
  struct stat status;
  return ::stat(SystemPath(name).c_str(), &status) == 0;
}

long long Written(std::string_view name) {
  struct stat status;
  const bool exists = ::stat(SystemPath(name).c_str(), &status) == 0;
  return exists ? status.st_mtim.tv_sec * 1'000'000'000LL + status.st_mtim.tv_nsec : 0;
}

bool Replace(std::string_view name, std::span<const std::byte> whole) {
  if (File old = File::Existing(name)) return old.Replace(whole);
  return static_cast<bool>(File::Created(name, whole));
}

bool Rename(std::string_view name, std::string_view to) {
  const std::string path = SystemPath(to);
  if (::rename(SystemPath(name).c_str(), path.c_str()) != 0) return false;
  FlushFolderOf(path);
  return true;
}

bool Remove(std::string_view name) { return ::unlink(SystemPath(name).c_str()) == 0; }

bool MakeFolder(std::string_view name) {
  const std::string path = SystemPath(name);
  for (std::size_t end = path.find('/', 1); end < path.size(); end = path.find('/', end + 1)) ::mkdir(path.substr(0, end).c_str(), 0777);
  struct stat status;
  return ::mkdir(path.c_str(), 0777) == 0 || (::stat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode));
}

bool IsWriteProtected(std::string_view name) { return Exists(name) && ::access(SystemPath(name).c_str(), W_OK) != 0; }

std::vector<std::string> FoldersIn(std::string_view name) {
  std::vector<std::string> folders;
  const std::string path = SystemPath(name) + '/';
  DIR* const entries = ::opendir(path.c_str());
  while (const dirent* entry = entries ? ::readdir(entries) : nullptr) {
    const std::string bare = FromUtf8(entry->d_name);
    struct stat status;
    const bool folder = ::stat((path + entry->d_name).c_str(), &status) == 0 && S_ISDIR(status.st_mode);
    if (folder && !bare.starts_with('.') && SameSpelling(entry->d_name, ToUtf8(bare)))
      folders.push_back(bare);  // else it could not be opened
  }
  if (entries) ::closedir(entries);
  std::sort(folders.begin(), folders.end());
  return folders;
}

std::string SystemPath(std::string_view name) {
  std::string wanted = ToUtf8(name);  // only now: the second byte of a character may be a backslash
  std::replace(wanted.begin(), wanted.end(), '\\', '/');
  struct stat status;
  if (::stat(wanted.c_str(), &status) == 0) return wanted;
  std::string path;
  for (std::size_t at = 0, end; at < wanted.size(); at = end) {
    end = std::min(wanted.find('/', at), wanted.size());
    if (end > at) path += EntryOf(path, wanted.substr(at, end - at));
    if (end < wanted.size()) path += wanted[end++];
  }
  return path;
}

}  // namespace platform

// Kills a program at a step of a save: before it writes, renames or removes a file. For one source of a test program.
#pragma once
#include <sys/syscall.h>
#include <unistd.h>

inline int stepsToLive = -1;  // -1: it is not killed

template <class... Arguments>
long Step(long number, Arguments... arguments) {
  if (stepsToLive == 0) _exit(9);
  if (stepsToLive > 0) --stepsToLive;
  return syscall(number, arguments...);
}

// In place of those of the system
extern "C" {
ssize_t pwrite(int file, const void* from, size_t size, off_t at) { return Step(SYS_pwrite64, file, from, size, at); }
int rename(const char* from, const char* to) noexcept { return static_cast<int>(Step(SYS_rename, from, to)); }
int renameat2(int fromFolder, const char* from, int toFolder, const char* to, unsigned flags) noexcept {
  return static_cast<int>(Step(SYS_renameat2, fromFolder, from, toFolder, to, flags));
}
int unlink(const char* name) noexcept { return static_cast<int>(Step(SYS_unlink, name)); }
}

// Runs something in another process, as another program would do it, and answers what it answered
#pragma once
#include <sys/wait.h>
#include <unistd.h>

#include <functional>

inline bool InOtherProcess(const std::function<bool()>& act) {
  const pid_t child = fork();
  if (child == 0) _exit(act() ? 1 : 0);
  int status = 0;
  waitpid(child, &status, 0);
  return WIFEXITED(status) && WEXITSTATUS(status) == 1;
}

// The desk of an estimator: the real programs run on it, and his keys reach the one that he names. No program knows of it; the
// toolkit loads the plug-in of tests/road/hands into each of them.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "tests/common/project_folder.h"
#include "tests/own_desktop.h"

class Desk {
 public:
  Desk();
  ~Desk();  // programs that still run are ended

  void Start(std::string_view program);  // the first one; it starts the others
  // Texts as they stand, "\n" is Enter, arrows are arrows, and other keys stand in brackets: "C1\n\n600\n↓[F10]"
  void Press(std::string_view program, std::string_view keys);
  std::string Seen(std::string_view program);  // the texts of its active window
  // The keys are pressed again and again meanwhile
  void AwaitText(std::string_view program, std::string_view text, std::string_view keys = {});
  void AwaitEnd(std::string_view program, std::string_view keys = {});
  void SavePicture(std::string_view program, const std::string& file);  // of its active window

 private:
  struct Program {
    std::string name;
    int process, socket;
  };
  std::string Ask(const std::string& program, const std::string& command);  // empty: it has ended
  const Program* Find(std::string_view program);                            // nullptr: it does not run

  const OwnDesktop own_;
  const ProjectFolder folder_;
  int door_ = -1;
  std::vector<Program> programs_;
};

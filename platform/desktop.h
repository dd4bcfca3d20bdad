// Messages, programs, boxes, time
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

using Window = std::int32_t;  // the handle that drv.dat holds; 0: none
struct Message {
  int number, word = 0, value = 0;
};

void Post(Window to, Message message);          // after the current handler; lost without a receiver
int Send(Window to, Message message);           // at once; the answer, 0 without a receiver
Window FindTopLevel(std::string_view caption);  // in all programs; exact, or followed by " 『" (the building)
void Raise(Window window);
void Close(Window window);  // as if its close box had been pressed
bool CanMeetOthers();       // false: the desktop has no place where programs find each other, so that no message arrives

struct Started {
  int error = 0;
  int process = 0;
};  // the system's error number, 0: it runs
Started Start(std::string_view program, std::string_view argument = {});
bool Runs(int process);
std::string InstalledProgram(std::string_view name);  // its full path; empty: not installed
void OpenDocument(std::string_view name);             // with the program that belongs to it; without one, a box tells where it lies

enum class Icon { None, Error, Information, Question };
enum class Sound { Default, Information, Error };
void Box(Window owner, std::string_view text, std::string_view caption, Icon icon = Icon::Error);
enum class OnEnter { Yes, No };
bool Ask(Window owner, std::string_view text, std::string_view caption, Icon icon = Icon::Question, OnEnter preset = OnEnter::Yes);
void Beep(Sound sound = Sound::Default);

struct Time {
  int year, month, day, hour, minute, second;
};
Time Now();

int Run();  // the program: until Quit
void Quit(int result = 0);
void HandleMessages(int ms = 0);  // those that wait, then all that come within this time

}  // namespace platform

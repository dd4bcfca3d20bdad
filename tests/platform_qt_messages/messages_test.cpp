// Two programs on one desktop: this test, and itself started again as the other one.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <time.h>
#include <unistd.h>

#include <cerrno>
#include <functional>

#include "platform/charset.h"
#include "platform/qt/messenger.h"
#include "platform/view.h"
#include "tests/own_desktop.h"

using namespace platform;

namespace {

constexpr const char* kProgram = "test_platform_qt_messages.exe";
constexpr const char* kTitle = "表の相手";

enum : int { kEcho = 1, kAskBack, kCross, kResult, kAnswerLate, kRelay, kPump, kRaised, kDie };

class Player {  // a window that plays one side of a conversation
 public:
  Window Handle() const { return window_.Handle(); }
  void SetCaption(std::string_view caption) { window_.SetCaption(caption); }
  std::string Heard() { return std::exchange(heard_, {}); }
  void Hear(const std::string& what) { heard_ += what + ' '; }

 private:
  int Answer(Message message) {
    const auto [number, word, value] = message;
    switch (number) {
      case kEcho: return word + value;
      case kAskBack: return value == 0 ? 1 : 1 + Send(word, {kAskBack, Handle(), value - 1});
      case kCross: Post(word, {kResult, Send(word, {kAskBack, Handle(), value})}); return 0;
      case kResult: Hear(std::to_string(word)); return 0;
      case kAnswerLate:
        Post(word, {kResult, value});
        HandleMessages(60);
        return 7;
      case kRelay: return Send(word, {value});
      case kPump:
        Post(Handle(), {kResult, 5});
        HandleMessages(10);  // as a message box does
        Hear("pumped");
        return 1;
      case kRaised: return raised_;
      case kDie: _exit(0);
      default: return 0;
    }
  }

  std::string heard_;
  int raised_ = 0;
  Registration window_{{[this](Message message) { return Answer(message); }, [this] { ++raised_; }, [] { Quit(); }}};
};

int PlayOther(const std::string& part) {
  if (part == "farewell") {  // a program that posts its result and ends at once
    const Window to = FindTopLevel("検査");
    for (int number = 1; number <= 3; ++number) Post(to, {kResult, number});
    return 0;
  }
  Player other;
  other.SetCaption(part);
  return Run();
}

double Seconds() {
  timespec now;
  clock_gettime(CLOCK_MONOTONIC, &now);
  return now.tv_sec + now.tv_nsec / 1e9;
}

bool Comes(const std::function<bool()>& what) {  // sooner or later
  for (const double start = Seconds(); Seconds() < start + 30; HandleMessages(2))
    if (what()) return true;
  return false;
}

class Messages : public testing::Test {
 protected:
  Messages() {
    me.SetCaption("検査");
    started = Start(kProgram, std::string(kTitle) + " 『Ａ棟』");
    EXPECT_EQ(started.error, 0);
    EXPECT_TRUE(Comes([&] { return (other = FindTopLevel(kTitle)) != 0; }));
  }
  ~Messages() override {
    if (!Runs(started.process)) return;
    kill(started.process, SIGKILL);
    EXPECT_TRUE(Comes([&] { return !Runs(started.process); }));
  }
  Player me;
  Started started;
  Window other = 0;
};

TEST_F(Messages, AnswersComeBackAlsoWhenBothAskEachOther) {
  EXPECT_EQ(Send(other, {kEcho, 40, 2}), 42);
  EXPECT_EQ(Send(other, {kAskBack, me.Handle(), 6}), 7);
  std::string expected;
  for (int round = 0; round < 100; ++round) {
    Post(other, {kCross, me.Handle(), 3});
    ASSERT_EQ(Send(other, {kAskBack, me.Handle(), round % 5}), round % 5 + 1);
    expected += "4 ";
  }
  std::string heard;
  EXPECT_TRUE(Comes([&] { return (heard += me.Heard()).size() >= expected.size(); }));
  EXPECT_EQ(heard, expected);
}

TEST_F(Messages, TimersAndPostsWaitForTheAnswer) {
  struct Silent : ViewEvents {
    explicit Silent(Player& player) : player(player) {}
    bool OnKey(int) override { return false; }
    bool OnPress(int) override { return true; }
    void OnClick(int) override {}
    void OnType(int, std::string) override {}
    void OnChoice(int, int, bool) override {}
    void OnActive(bool) override {}
    void OnCloseBox() override {}
    void OnPaint(Canvas&) override {}
    void OnPaintButton(int, Canvas&, bool) override {}
    void OnMouse(Mouse, Point) override {}
    void OnTimer(int) override { player.Hear("tick"); }
    int OnMessage(Message) override { return 0; }
    Player& player;
  } events(me);
  const auto view = MakeView(events, 0, Shape::Dialog);
  view->StartTimer(1, 10);
  Post(me.Handle(), {kResult, 1});
  EXPECT_EQ(Send(other, {kAnswerLate, me.Handle(), 2}), 7);
  std::string heard = me.Heard();
  EXPECT_EQ(heard, "");
  EXPECT_TRUE(Comes([&] { return (heard += me.Heard()).size() >= 9; }));  // that of the other program last or second
  EXPECT_TRUE(heard == "1 2 tick " || heard == "1 tick 2 ") << heard;

  // A box that is opened to answer a question in the meantime goes on as ever.
  EXPECT_EQ(Send(other, {kRelay, me.Handle(), kPump}), 1);
  EXPECT_EQ(me.Heard(), "5 pumped ");
}

TEST_F(Messages, WindowsAreFoundByTheirCaption) {
  EXPECT_EQ(FindTopLevel("表"), 0);
  EXPECT_EQ(FindTopLevel("表の相手 『Ａ棟』"), other);
  EXPECT_EQ(FindTopLevel("検査"), me.Handle());
  me.SetCaption("");
  EXPECT_EQ(FindTopLevel("検査"), 0);

  Raise(other);
  EXPECT_TRUE(Comes([&] { return Send(other, {kRaised}) == 1; }));
  Close(other);
  EXPECT_TRUE(Comes([&] { return !Runs(started.process); }));
  EXPECT_EQ(FindTopLevel(kTitle), 0);
}

TEST(Programs, OneThatHasEndedIsClearedAwayAtTheNextStart) {
  const int ended = Start("true").process;
  siginfo_t how{};
  ASSERT_EQ(waitid(P_PID, static_cast<id_t>(ended), &how, WEXITED | WNOWAIT), 0);
  Start("true");
  EXPECT_NE(kill(ended, 0), 0);
  EXPECT_FALSE(Runs(ended));
}

TEST_F(Messages, ADeadWindowAnswersNothing) {
  const Window gone = [] { return Player().Handle(); }();
  for (const Window stale : {0, -5, 4711, gone}) EXPECT_EQ(Send(stale, {kEcho, 1, 1}), 0);
  EXPECT_EQ(Send(other + 1, {kEcho, 1, 1}), 0);

  const double start = Seconds();
  EXPECT_EQ(Send(other, {kDie}), 0);  // ends while it is asked
  EXPECT_EQ(Send(other, {kEcho, 1, 1}), 0);
  Post(other, {kEcho});
  Raise(other);
  Close(other);
  EXPECT_EQ(FindTopLevel(kTitle), 0);
  EXPECT_LT(Seconds() - start, 5);
}

TEST_F(Messages, WhatAnEndingProgramPostsArrives) {
  EXPECT_EQ(Start(kProgram, "farewell").error, 0);
  std::string heard;
  EXPECT_TRUE(Comes([&] { return (heard += me.Heard()).size() >= 6; }));
  EXPECT_EQ(heard, "1 2 3 ");
}

TEST(Programs, AreFoundBesideTheRunningOne) {
  EXPECT_EQ(Start("missing.exe").error, ENOENT);
  EXPECT_EQ(Start("missing.exe").process, 0);
  EXPECT_EQ(Start("/dev").error, EACCES);
  EXPECT_TRUE(InstalledProgram(kProgram).ends_with("/test_platform_qt_messages"));
  EXPECT_EQ(InstalledProgram("missing.exe"), "");
}

}  // namespace

int main(int count, char** arguments) {
  if (count == 2 && arguments[1][0] != '-') return PlayOther(FromUtf8(arguments[1]));
  const OwnDesktop desktop;
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}

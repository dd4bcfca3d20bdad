// An estimator at his desk, and the stretches of his way that several tests go. He waits for what he sees, never for a time.
#pragma once
#include "tests/road/desk.h"

class Road : public testing::Test {
 protected:
  struct Step {
    enum Pressed { kOnce, kUntilSeen };  // the second where nothing shows that the program does not listen yet
    const char* program;
    std::string keys;
    const char* seen;  // in its window, before the next step; nullptr: the program ends
    Pressed pressed = kOnce;
  };
  void Go(std::initializer_list<Step> steps);

  struct Line {
    const char *report, *text;  // with single blanks
  };
  void ExpectPrinted(std::initializer_list<Line> lines) const;
  static std::string OutputOf(const std::string& command);

  // One bay of 6 x 6 m: four columns on footings, four girders, a slab, and a wall under the girder on Y1.
  // Each stretch begins and ends in the launcher.
  void BeginProject();
  void RegisterFrame(const std::string& hoopLength = "");  // none: as the section programs propose it
  void RegisterWall(const std::string& openingBars = "");
  void PlaceMembers();
  void TakeOff(const std::string& choice = "");
  void PrintReports();

  std::string folder = "工事\\基準建物";
  std::string typed;  // all keys so far

 private:
  const char* const pictures_ = getenv("PICTURES");  // a folder for what the estimator sees after each step
  int pictured_ = 0;
  Desk desk_;
};

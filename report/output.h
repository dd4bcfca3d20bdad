// Where reports go: the printer, or a file that the preview window shows
#pragma once
#include <functional>

#include "platform/printer.h"
#include "report/grid.h"

namespace report {

class PrintOutput : public Output {  // each report is a job of its own, begun with its first page in the range
 public:
  PrintOutput(platform::Printer& printer, std::vector<CharGrid> grids, PageRange pages = {}, std::function<bool()> stopped = {});
  ~PrintOutput() override;
  Medium Shows() const override { return Medium::Paper; }
  void Begin(std::string_view title, Grid grid = Grid::Main) override;
  bool Add(const Page& page) override;
  Outcome End() override;

 private:
  bool GiveUp(Outcome why);

  platform::Printer& printer_;
  const std::vector<CharGrid> grids_;
  const PageRange pages_;
  const std::function<bool()> stopped_;  // asked before every page
  std::string title_;
  const CharGrid* grid_ = nullptr;
  Outcome outcome_ = Outcome::Empty;  // Done: the job has begun
};

class DisplayOutput : public Output {
 public:
  DisplayOutput(std::string_view fileName, CharGrid screen, PageRange pages = {});
  Medium Shows() const override { return Medium::Screen; }
  void Begin(std::string_view title, Grid grid = Grid::Main) override;
  bool Add(const Page& page) override;
  Outcome End() override;  // replaces the file, also by an empty one

 private:
  const std::string fileName_;
  const CharGrid screen_;
  const PageRange pages_;
  std::vector<std::byte> records_;
};

}  // namespace report

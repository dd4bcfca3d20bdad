// A tally table on the screen, page by page
#pragma once
#include <functional>
#include <vector>

#include "common/records/display_line.h"
#include "report/grid.h"
#include "ui/dialog.h"

struct PreviewOf {
  std::string title, file;
  int pages;
  report::CharGrid grid;
};

class TForm3 : public ui::Dialog {
 public:
  TForm3(ui::Dialog& main, PreviewOf shown, std::function<void()> closed);

 protected:
  void EvInitDialog() override;
  void Command(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void Report() override { closed_(); }

 private:
  void ShowPage(int page);
  void Draw(const DisplayLineRecord& line, ui::Canvas& canvas) const;
  void ScrollBy(int across, int down, bool page);

  const PreviewOf shown_;
  const std::function<void()> closed_;
  std::vector<DisplayLineRecord> lines_;
  int page_ = 1;
};

// Writes the tally as a table and hands it to the program for spreadsheets
#pragma once
#include "tallyprint/data/session.h"
#include "ui/dialog.h"

class TForm4 : public ui::Dialog {
 public:
  TForm4(ui::Dialog& main, const Session& session);

 protected:
  bool EvKey(int key) override;
  void Command(int id) override;
  void EvTimer(int timer) override;

 private:
  const Session& session_;
};

// How the tally is made: asked before each one
#pragma once
#include "tallyprint/data/session.h"
#include "ui/dialog.h"

class TForm2 : public ui::Dialog {
 public:
  TForm2(ui::Dialog& main, Session& session);
  bool TallyRequested() const { return requested_; }  // and the choice is stored

 protected:
  void EvInitDialog() override;
  void Command(int id) override;

 private:
  Session& session_;
  bool requested_ = false;
};

// The left part of the build-out dialog: the sizes of a member's build-out, and the button that works out its lines
#pragma once
#include "planedit/dialogs/buildout/buildout_panel.h"
#include "planedit/dialogs/buildout_editor/buildout_dialog.h"

class TakeoffPanel : public BuildoutPanel {
 public:
  enum Button { kStart = kToFaces, kTakeOff, kGiveUp };

  virtual plan::MemberFigures Figures() const = 0;  // of the first member, with the sizes that stand here
  bool TakeOffChanges();                            // confirmed since the lines were made; then the dialog ends. False: there are none
  void LeaveLines() { takenOff_ = Sizes(); }        // the estimator makes them himself from the sizes that stand here

 protected:
  // `edits` are closed until they are asked for; those of a batch are open from the start
  TakeoffPanel(Cad_Fks& host, const ui::Layout& layout, ui::Ids edits, const ui::Rules& rules = kFaceRules);
  void EvInitDialog() override;
  bool EvKey(int key) override;
  void EvCommand(int key) override;
  void Command(int id) override;

  virtual void CmTakeoff() = 0;
  virtual void OpenEdits(bool open);
  virtual std::string Sizes() const;                          // that were confirmed; without any, an empty text or one that never changes
  virtual void ShowStored() { ShowSpec(); }                   // what was not taken off is dropped
  bool AskToClear(std::string_view question, int fieldOnNo);  // there is nothing to work out. False: the estimator goes on
  void ShowLines(bool all = true);                            // that the job has worked out; not all: it has told why

  static constexpr const char* kNoSizes =
      "コンクリート寸法が入力されていません。\nこのまま処理を続行すると既存の明細データは、クリアされます。\n\n処理を続行しますか？";

  Cad_Fks& host_;
  plan::BuildoutJob& job_;

 private:
  void Tell(Cad_Fks::PanelReport report);
  bool TakesTyped();
  const ui::Ids edits_;
  std::string takenOff_;  // the sizes of which the lines were made
  bool endsDialog_ = false;
};

// What all rule dialogs do: lengths in their input modes, numbers that switch other fields, the figure and its legends
#pragma once
#include <map>

#include "specedit/rules/rule_form.h"

namespace specedit {

class RuleDialog : public SettingsDialog {
 public:
  RuleDialog(ui::Dialog& menu, Session& session, RuleForm form);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;

  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvPaint(ui::Canvas& canvas) override;

  virtual void ShowGates();     // when it opens: as if each number had just been entered
  virtual bool Reject(int id);  // tells it in the dialog's manner; false
  int Value(int id) const;      // of the confirmed text
  int CurrentMode() const { return mode_; }
  void Clear(ui::Ids ids, const char* text = "");  // a length is a symbol again
  void ShowUnits(int id, int mode);

 private:
  RuleDialog(ui::Dialog& menu, Session& session, std::unique_ptr<const RuleLayout> layout);

  const LengthField* LengthOf(int id) const;
  void ShowLength(const LengthField& field);
  LengthSpec ConfirmedLength(const LengthField& field) const;
  bool TakeLength(const LengthField& field, std::string& text);
  bool TakeNumber(const NumberField& field, std::string& text);
  bool Tell(const Refusal& refusal, int id);
  void PassGates(int id);

  void CycleInputMode(const LengthField& field, int by);
  void ShowInputModeHint(const LengthField& field);
  int ParseAnchorageSymbol(std::string_view text) const;
  void StartInput();
  void ShowLegend(const FieldLegend* legend);

  const std::unique_ptr<const RuleLayout> layout_;
  const RuleForm& form_ = layout_->form;
  std::map<int, int> modes_;        // the confirmed mode of each length
  int mode_ = LengthSpec::kSymbol;  // in which the focused length is being typed
  const FieldLegend* legend_ = nullptr;
};

}  // namespace specedit

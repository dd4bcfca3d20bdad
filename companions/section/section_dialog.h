// The form in which a section is entered
#pragma once
#include "companions/section/section_layout.h"
#include "companions/section/section_register.h"

class SectionDialog : private SectionLayout, public ui::FieldDialog {
 public:
  SectionDialog(ui::Dialog& frame, int sectionFile);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void EvSysCommand() override;

 private:
  bool Asks(const std::string& question, platform::OnEnter preset) const;
  const Cell* CellAt(int id) const;
  void ForEachCell(Page page, auto act) const;  // act(id, row, cell), of those in use
  void Arrange();                               // only the rows that the section has, one below the other
  void TurnPage();
  void Step(int distance);                                                            // to the next field
  int Lines(int id) const;                                                            // of a list
  std::string Write(const Cell& cell, std::string_view text, SectionImage& section);  // as CellTexts by the latest estimation specification
  bool IsTyping() const;                                                              // the field holds what has not been entered
  bool TakeTyped();                                                                   // as if it had been entered
  void Changed(const SectionImage& before);
  bool MayDrop();         // asks when something would be lost
  void Open(int number);  // 0: a new one
  void ReadAll(int storey);
  bool Lacking() const { return number_ != 0 && sections_[static_cast<std::size_t>(number_) - 1].lacking; }
  bool Check();
  bool MayTakeName();                  // another name in place of the one that is shown: asks for what is meant
  std::optional<bool> IsEverywhere();  // whether a change holds for all storeys; none: back to the form
  void CloseProgram();

  SectionRegister register_;
  const Form& form_;
  std::vector<ListedSection> sections_;  // of the storey
  SectionImage now_, stored_;
  Page page_ = Page::Common;
  int number_ = 0, storey_ = 0;
  int top_ = 0, step_ = 0;  // of the rows
};

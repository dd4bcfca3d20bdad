// Names, heights, foundation depths and concrete of all storeys, twenty on a page
#pragma once
#include <array>

#include "gridedit/dialog.h"

class Kpl_1 : public KeyPlanDialog {  // row 0 is the foundation storey; rows 1 to 20 show the storeys from `first_` on
 public:
  Kpl_1(ui::Dialog& menu, Session& session);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  int EvMessage(ui::Message message) override;
  std::string Entered() override;

 private:
  enum Column { Name, Height, Depth, Concrete, ColumnConcrete };
  struct Cell {
    Column column;
    int row;
  };
  static std::optional<Cell> CellOf(int id);
  static int IdOf(Column column, int row);
  int StoreyOf(int row) const { return row ? first_ + row - 1 : 0; }
  bool Takes(Column column, int storey) const;  // it has such a value

  static bool IsMissing(Column column, const std::string& text);
  std::string Confirmed(Column column, int storey) const;
  void LoadTexts();  // those that are missing here: what was confirmed outlasts a change of the storeys
  void ShowPage(int first);
  void ReadPage();  // what is shown becomes part of the texts
  void TurnTo(int first);
  void TurnPage(int to);  // by its key
  bool GoTo(Column column, int storey);
  void Step(Cell from, int by);                       // a row up or down, over the edge of the page too
  void StepConcrete(int id, int by);                  // the name before or after the shown one
  void SetConcrete(int id, const std::string& name);  // columns of the same concrete go along
  int ConcreteKind(std::string_view name) const;
  const char* FaultOf(Column column, int storey) const;  // at F10; none: null
  void TogglePicker(bool open);

  std::array<std::array<std::string, kMostStoreys + 1>, 5> texts_;  // by column and storey
  int first_ = 1;
  ui::Dialog *picker_ = nullptr, *storeyCount_ = nullptr;
};

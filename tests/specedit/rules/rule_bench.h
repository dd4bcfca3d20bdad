// The rule dialogs of a new project, above a menu that notes their reports
#pragma once
#include <gtest/gtest.h>

#include "common/records/standard_spec.h"
#include "common/rules/spec_defaults.h"
#include "specedit/rules/rule_dialogs.h"
#include "tests/common/project_folder.h"
#include "tests/common/rule_word.h"
#include "tests/keys.h"
#include "tests/ui/test_dialog.h"

namespace specedit {

inline DialogMaker* const kAllDialogs[] = {
    PadDialog,      FoundationBeamDialog, BaseSlabDialog, ColumnDialog,    GirderDialog,           BeamDialog, SlabDialog, WallDialog,
    CrossingDialog, StairDialog,          JointDialog,    BendLimitDialog, SlabReinforcementDialog};

struct RuleBench : testing::Test {
  ProjectFolder folder;
  platform::Bench bench;
  Session session;
  std::string reports;  // "2527 101"
  TestDialog menu{nullptr, {"", 290, 224, {}, {}, {}}, {}, platform::Shape::Program};
  ui::Dialog* dialog = nullptr;

  void SetUp() override {
    folder.Create(1);
    ASSERT_TRUE(ReadDrvFile({}, session.drive) && ReadKeyPlan({}, session.Folder(), session.plan, session.limits));
    ReadSpec();
    menu.message = [this](ui::Message message) { return reports += Format("%d %d", message.number, message.word), 1; };
    menu.Create();
  }
  void ReadSpec() {
    ASSERT_TRUE(ReadSpecFile({}, session.Folder(), session.spec));
    ApplySpecDefaults(session.spec);
  }
  void Open(DialogMaker* maker) { Open(maker(menu, session)); }
  void Open(std::unique_ptr<ui::Dialog> made) {
    reports.clear();
    dialog = &menu.Open(std::move(made));
    bench.Pass(0);
  }
  void Keys(std::string_view keys) { TypeKeys(bench, keys); }
  void TabTo(int id) {
    for (int i = 0; i < 99 && dialog->Focused() != id; ++i) bench.Press(platform::Tab);
    ASSERT_EQ(dialog->Focused(), id);
  }
  I32& Word(int byte) { return RuleWord(session.spec, byte); }

  using Words = std::map<int, int>;  // by byte
  Words ChangedSince(EstimationSpec before) {
    Words changed;
    for (int byte = 2; byte + 4 <= static_cast<int>(sizeof before); byte += 4)
      if (Word(byte) != RuleWord(before, byte)) changed[byte] = Word(byte);
    return changed;
  }
};

}  // namespace specedit

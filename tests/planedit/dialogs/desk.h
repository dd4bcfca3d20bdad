// A plan window for the dialogs of the plan editor: a small storey, and notes of all that they tell it
#pragma once
#include "planedit/dialogs/plan_window.h"
#include "tests/plan/storey.h"
#include "tests/ui/test_dialog.h"
#include "ui/messages.h"

class Desk : public plan::Storey, public PlanWindow {
 protected:
  Desk() {
    state.keyPlan.foundationLayers = 1;
    state.keyPlan.buildingName.set("テスト");
    for (int kind = 0; kind < 8; ++kind) state.keyPlan.concreteName[kind].set("Fc" + std::to_string(18 + 3 * kind));
    state.keyPlan.formworkName[0].set("普通型枠Ａ");
    state.keyPlan.formworkName[1].set("円形型枠");
    window->message = [this](ui::Message message) { return Hear(message); };
    window->SetPlace(0, {0, 0, 1600, 950});
    window->Create();
  }

  ui::Dialog& Window() override { return *window; }
  plan::PlanState& State() override { return state; }
  plan::Cad_Sub& Engine() override { return cad; }
  BuildoutFiles& Lines() override { return lines; }
  const UserSettings& User() const override { return user; }
  const TakeoffOptions& Options() const override { return options; }
  void Redraw() override {}
  ui::Rect PlanArea() const override { return {0, 30, 1600, 900}; }
  void Prompt(plan::Prompt shown) override { prompt = static_cast<int>(shown); }
  void Guide(std::string_view text) override { guide = text; }
  void ShowMemberCount() override { ++counts; }
  bool LoadNeighbours() override { return true; }
  bool ReadSections() override { return told += "sections ", true; }
  bool ReadRules() override { return true; }
  bool SaveStorey() override { return told += "save ", true; }
  bool ReleaseStorey() override { return told += "release ", true; }
  bool ReloadStorey() override { return told += "reload ", true; }

  template <class D, class... Arguments>
  D& Open(Arguments&&... arguments) {
    D& dialog = static_cast<D&>(window->Open(std::make_unique<D>(std::forward<Arguments>(arguments)...)));
    bench.Pass(0);
    return dialog;
  }
  void Keys(std::string_view typed) {  // a line end: Enter; a bell: Esc
    for (const char key : typed) {
      if (key == '\n') {
        bench.Press(platform::Enter);
      } else if (key == '\a') {
        bench.Press(platform::Escape);
      } else {
        bench.Type({&key, 1});
      }
    }
    bench.Pass(0);
  }
  int Hear(ui::Message message) {
    if (message.number == UM_CHILD_RESULT) told += std::to_string(message.word) + '=' + std::to_string(message.value) + ' ';
    if (message.number == UM_SUBDIALOG_DONE) told += "done=" + std::to_string(message.word) + ' ';
    return answer;
  }
  std::string Told() { return std::exchange(told, {}); }

  platform::Bench bench;
  std::unique_ptr<TestDialog> window = std::make_unique<TestDialog>(nullptr, ui::Layout{"伏図", 0, 0, {}, {}, {}},
                                                                    std::span<const ui::KeyCommand>(), platform::Shape::Program);
  UserSettings user{};
  TakeoffOptions options{};
  std::string told, guide;
  int prompt = 0, counts = 0, answer = 1;
};

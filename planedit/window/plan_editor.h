// The plan window: shows the storey, hands keys, answers and messages to the controller, and does what it asks for
#pragma once
#include <deque>

#include "planedit/controller/controller.h"
#include "planedit/dialogs/key_in.h"
#include "planedit/dialogs/plan_window.h"
#include "planedit/window/boxes.h"
#include "planedit/window/panels.h"

class Cad_8;
class Cad_81;
class Cad_Mv;

class Cad_1 : public ui::Dialog, public PlanWindow, private plan::PlanHost {
 public:
  explicit Cad_1(const DriveSettings& drive);
  ~Cad_1() override;

  // For its dialogs
  ui::Dialog& Window() override { return *this; }
  plan::PlanState& State() override { return project_.state; }
  plan::Cad_Sub& Engine() override { return project_.engine; }
  BuildoutFiles& Lines() override { return project_.lines; }
  const UserSettings& User() const override { return project_.user; }
  const TakeoffOptions& Options() const override { return project_.options; }
  void Redraw() override;
  ui::Rect PlanArea() const override;
  void Prompt(plan::Prompt prompt) override;
  void Guide(std::string_view text) override { guide_.ShowGuide(text); }
  void ShowMemberCount() override;
  bool LoadNeighbours() override { return project_.LoadNeighbours(); }
  bool ReadSections() override;
  bool ReadRules() override { return project_.ReadRules(); }
  bool SaveStorey() override { return project_.Save(); }
  bool ReleaseStorey() override { return project_.Release(); }
  bool ReloadStorey() override;

  // For the rows of opening.cpp
  using Dialog::Choose, Dialog::Open;
  plan::Project& Opened() { return project_; }
  void Tell(const std::function<void(plan::Controller&)>& input) {
    Run([&] { input(controller_); });
  }
  bool StartListener(const char* program, const char* errorCaption);  // it answers to this window
  void ShowMoveBox();
  void ShowPopup(const plan::Effect& effect);
  void ShowPopupMenu(const plan::Effect& effect);

  void EndSession();  // keeps the storey and asks nothing: there is nobody to answer

  std::string Status() const { return status_.Status(); }
  std::string Guide() const { return guide_.Guide(); }

 protected:
  void EvInitDialog() override;
  bool EvKey(int key) override;
  void EvCommand(int command) override;
  void EvMouse(platform::Mouse act, ui::Point at) override;
  int EvMessage(ui::Message message) override;
  void EvTimer(int timer) override;
  void EvPaint(ui::Canvas& canvas) override;
  void EvSysCommand() override { EvCommand(plan::kLeave); }
  void Report() override;

 private:
  void Message(std::string_view text, std::string_view caption) override;
  void Beep() override { platform::Beep(); }
  void MembersRenumbered() override;

  void Start(int step);
  void Arrange();
  void Run(const std::function<void()>& input);  // into the controller, and then what it asks for
  void Do(const plan::Effect& effect);
  void ShowTexts();
  void ShowBoxes();
  void HidePopups();
  void DrawMarker(ui::Canvas& canvas);

  const DriveSettings drive_;
  plan::Project project_;
  plan::Controller controller_;
  TKCadKeyin typed_{6};  // further than any building is long: with a digit too many the marker stays
  Cad_2 status_;
  Cad_3 guide_;
  std::unique_ptr<Cad_8> valuePopup_;
  std::unique_ptr<Cad_81> levelPopup_;
  std::unique_ptr<Cad_Mv> moveBox_;
  std::unique_ptr<Cad_31> progress_;

  int width_ = 0, height_ = 0;                  // as it is arranged
  std::unique_ptr<platform::Picture> picture_;  // of the plan, without what follows the marker
  bool stale_ = true, painted_ = false, started_ = false, running_ = false;
  std::deque<ui::Message> late_;                           // came while the controller was at work
  std::deque<std::pair<std::string, std::string>> boxes_;  // texts and captions, for when it has finished
};

std::unique_ptr<Cad_1> StartPlanedit();  // none: another one runs and has been brought to the front, or there is no project

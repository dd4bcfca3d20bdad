#include "planedit/window/plan_editor.h"

#include <utility>

#include "common/files/program_caption.h"
#include "common/files/today.h"
#include "common/records/programs.h"
#include "plan/drawing/plan_drawing.h"
#include "planedit/controller/view.h"
#include "planedit/dialogs/section_program.h"
#include "planedit/dialogs/value_popups.h"
#include "planedit/dialogs/walls/move_box.h"
#include "planedit/window/opening.h"
#include "ui/messages.h"
#include "ui/programs.h"
#include "ui/section_answer.h"

using platform::Alt, platform::Ctrl, platform::Shift;

namespace {

constexpr int kMakerInfo = 888, kCalculator = 999;
constexpr int kLeastWidth = 1024, kLeastHeight = 480;  // pixels: the texts of the function keys stay whole
enum Timer { kStart = 1, kPause = 21, kGoOn, kArrange };
constexpr int kStartStep = 200, kPauseTime = 100, kPaintTime = 10;  // ms

constexpr ui::KeyCommand kKeys[] = {{platform::Enter, plan::kEnter},
                                    {Shift + platform::Enter, plan::kShiftEnter},
                                    {Ctrl + platform::Enter, plan::kCtrlEnter},
                                    {platform::F12, plan::kF12},
                                    {'C', plan::kCopyKey},
                                    {'c', plan::kCopyKey},
                                    {Shift + platform::F10, plan::kMenuKey},
                                    {platform::MenuKey, plan::kMenuKey},
                                    {platform::Escape, plan::kEscape},
                                    {platform::Left, plan::kLeft},
                                    {platform::Up, plan::kUp},
                                    {platform::Right, plan::kRight},
                                    {platform::Down, plan::kDown},
                                    {'+', plan::kZoomIn},
                                    {platform::PadPlus, plan::kZoomIn},
                                    {'-', plan::kZoomOut},
                                    {platform::PadMinus, plan::kZoomOut},
                                    {platform::Home, kCalculator},
                                    {Ctrl + Shift + platform::F1, kMakerInfo},
                                    {Alt + platform::F4, plan::kLeave}};

int CommandOf(int key) {  // 0: it has no meaning
  const int functionKey = (key & ~Shift) - platform::F1;
  if (functionKey >= 0 && functionKey < 9) return (key & Shift ? plan::kShiftF1 : plan::kF1) + functionKey;
  const auto* found = std::ranges::find(kKeys, key, &ui::KeyCommand::key);
  return found == std::end(kKeys) ? 0 : found->command;
}

}  // namespace

std::unique_ptr<Cad_1> StartPlanedit() {
  if (const platform::Window running = platform::FindTopLevel(kPlanedit.title)) {
    platform::Raise(running);
    return nullptr;
  }
  DriveSettings drive{};
  return ReadDrvFile({}, drive) ? std::make_unique<Cad_1>(drive) : nullptr;
}

Cad_1::Cad_1(const DriveSettings& drive)
    : Dialog(nullptr, ui::Layout{"", 0, 0, {}, {}, kBlack}, {}, platform::Shape::Program),
      drive_(drive),
      project_(Handle(), *this, std::string(drive.projectFolder.view())),
      controller_(project_, *this),
      status_(*this),
      guide_(*this) {
  SetCaption(ProgramCaption(kPlanedit.title));
  SetPlace(0, platform::Screen());
  SetLeastSize(kLeastWidth, kLeastHeight);
}

Cad_1::~Cad_1() = default;

// ---- start and end ------------------------------------------------------------------------------------------------

void Cad_1::EvInitDialog() {
  UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) {
    drive.planWindow = Handle();
    drive.fittingsListener = 0;
  });
  if (!project_.ReadBuilding()) return Close();
  status_.Create();
  guide_.Create();
}

void Cad_1::Start(int step) {
  switch (step) {
    case kStart:
      if (!project_.ReadSettings()) return Close();
      valuePopup_ = std::make_unique<Cad_8>(*this);
      levelPopup_ = std::make_unique<Cad_81>(*this);
      break;
    case kStart + 1: moveBox_ = std::make_unique<Cad_Mv>(*this); break;
    default:
      if (!controller_.Start()) return Close();
      started_ = true;
      Run([] {});
      return;
  }
  StartTimer(step + 1, kStartStep);
}

void Cad_1::EndSession() {
  if (dropEntry) dropEntry();
  project_.Save(false);
  Report();
}

void Cad_1::Report() {
  project_.files.Close();
  if (started_) {
    UpdateRecord<KeyPlan>(Handle(), PathOf(project_.state.folder, "kpl.dat"), [](KeyPlan& building) {
      TodayRecord today;
      GetToday(today);
      building.planEdited.year = today.year;
      building.planEdited.month = today.month;
      building.planEdited.day = today.day;
    });
  }
  UpdateRecord<DriveSettings>(Handle(), "drv.dat", [](DriveSettings& drive) {
    drive.fittingsListener = drive.sectionMode = drive.planWindow = drive.planListener = 0;
  });
  platform::Send(drive_.launcher, {UM_LAUNCHER_NOTICE, 999});
  ui::CloseCalculator();
  platform::Quit();
}

// ---- keys, messages and timers ------------------------------------------------------------------------------------

bool Cad_1::EvKey(int key) {
  const bool waits = !started_ || controller_.WaitsFor() != plan::Waiting::Nothing;
  if (!waits && typed_.EvKey(key)) return ShowTexts(), true;
  const int command = CommandOf(key);
  if (command != 0) EvCommand(command);
  if (command == 0 && !waits) platform::Beep();
  return true;
}

void Cad_1::EvCommand(int command) {
  if (command == kMakerInfo) return ShowMakerInfo(Handle());
  if (!started_) return;
  if (command == kCalculator) {
    if (controller_.WaitsFor() == plan::Waiting::Nothing) ui::OpenCalculator(Handle());
    return;
  }
  Run([&] { controller_.Press(command, typed_.Take()); });
}

void Cad_1::EvMouse(platform::Mouse act, ui::Point) {
  if (act == platform::Mouse::RightUp) EvCommand(plan::kRightButton);
}

void Cad_1::Run(const std::function<void()>& input) {
  if (running_) return;
  running_ = true;
  input();
  running_ = false;
  HidePopups();
  for (const plan::Effect& effect : controller_.TakeEffects()) Do(effect);
  ShowTexts();
  Repaint();  // the marker
  ShowBoxes();
  for (const ui::Message message : std::exchange(late_, {})) EvMessage(message);
}

void Cad_1::ShowBoxes() {
  while (!boxes_.empty()) {
    const auto [text, caption] = boxes_.front();
    boxes_.pop_front();
    platform::Box(Handle(), text, caption);
  }
}

int Cad_1::EvMessage(ui::Message message) {
  if (!started_) return 0;
  const bool holdsMembers = message.number == UM_STATE_CHANGE  // none may move
                                ? controller_.DialogHoldsMembers()
                                : controller_.WaitsFor() == plan::Waiting::Buildout && message.number != UM_CHILD_RESULT;
  if (running_ || holdsMembers) return late_.push_back(message), 0;
  const int word = message.word;
  int answer = 0;
  Run([&] {
    switch (message.number) {
      case UM_CHILD_RESULT: answer = controller_.Answer(plan::AnswerCode{word}, message.value); return;
      case UM_STATE_CHANGE: return word == 0 ? controller_.ReloadStorey() : controller_.SaveStorey();
      case UM_REFRESH:
        if (word == SectionProgram::kSectfixDone && controller_.WaitsFor() == plan::Waiting::Sectfix) controller_.EndProgram();
        return;
      case UM_SECTION_REGISTERED: return controller_.SectionRegistered(ui::SectionAnswer::Of(word).ChangesPlacedMembers());
      case UM_SET_KEYPLAN_VALUE: return controller_.SetNextMiscItem(word);
      default: return;
    }
  });
  return answer;
}

void Cad_1::EvTimer(int timer) {
  switch (timer) {
    case kPause: return controller_.EndPause();
    case kGoOn: Run([&] { controller_.GoOn(); }); return;
    case kArrange: return Arrange();
    default: return Start(timer);
  }
}

void Cad_1::Do(const plan::Effect& effect) {
  switch (effect.kind) {
    case plan::Effect::Redraw: stale_ = true; return;
    case plan::Effect::Beep: return platform::Beep();
    case plan::Effect::Open: return OpenAwaited(*this, effect);
    case plan::Effect::StartMiscItems: StartListener("miscitem.exe", "ERROR MISCITEM"); return;
    case plan::Effect::GoOn: return StartTimer(kGoOn, kPaintTime);  // when the texts have been seen
    case plan::Effect::Pause: return StartTimer(kPause, kPauseTime);
    case plan::Effect::Leave: return ShowBoxes(), Close();
  }
}

bool Cad_1::StartListener(const char* program, const char* errorCaption) {
  return UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) { drive.planListener = Handle(); }) &&
         ui::StartProgram(Handle(), program, errorCaption);
}

// ---- what others ask of it ----------------------------------------------------------------------------------------

void Cad_1::Message(std::string_view text, std::string_view caption) {
  boxes_.emplace_back(text, caption);
  if (!running_) platform::Post(Handle(), {});  // a dialog works with the engine, and has not finished
}

void Cad_1::MembersRenumbered() {
  if (moveBox_) platform::Send(moveBox_->Handle(), {UM_MOVE_CLEAR});
}

ui::Rect Cad_1::PlanArea() const {
  const ui::Rect place = Place();
  return {place.left, place.top + Cad_2::kHeight, place.right, place.bottom - Cad_3::kHeight};
}

void Cad_1::Prompt(plan::Prompt prompt) {
  controller_.prompt = prompt;
  ShowTexts();
}

void Cad_1::ShowMemberCount() { ShowTexts(); }

void Cad_1::Redraw() {
  stale_ = true;
  Repaint();
}

bool Cad_1::ReadSections() {
  Redraw();
  return project_.ReadSections();
}

bool Cad_1::ReloadStorey() {
  Run([&] { controller_.ReloadStorey(); });
  return project_.files.IsOpen();
}

// ---- what is seen -------------------------------------------------------------------------------------------------

void Cad_1::Arrange() {
  constexpr int kLeast = 100;
  const ui::Rect place = Place();
  width_ = place.right - place.left;
  height_ = place.bottom - place.top;
  status_.Arrange(width_);
  guide_.Arrange(width_, std::max(height_ - Cad_3::kHeight, Cad_2::kHeight));
  FitView(project_.state, {0, 0, std::max(width_, kLeast), std::max(height_ - Cad_2::kHeight - Cad_3::kHeight, kLeast)});
  picture_ = nullptr;
  Redraw();
}

void Cad_1::ShowTexts() {
  if (!started_) return;
  if (controller_.progress.empty()) {
    if (progress_) progress_->Close();  // gives the keyboard back
    progress_ = nullptr;
  } else if (!progress_) {
    progress_ = std::make_unique<Cad_31>(*this);
    progress_->Create();
  }
  if (progress_) progress_->ShowProgress(controller_.progress);
  status_.ShowStatus(plan::StatusText(project_) + (typed_.Digits().empty() ? "" : "    移動 " + typed_.Digits() + " mm"));
  const bool copies = project_.state.inputMode == plan::InputMode::Buildout || project_.state.mode == plan::Item::Formwork;
  status_.OfferCopy(copies && (controller_.WaitsFor() == plan::Waiting::Nothing || controller_.WaitsFor() == plan::Waiting::Pause));
  guide_.ShowHint(plan::KeyHint(project_.state.mode, controller_.WaitsFor()));
  guide_.ShowGuide(plan::GuideText(project_.state, controller_.prompt));
  guide_.ShowKeys(controller_);
}

void Cad_1::EvPaint(ui::Canvas& canvas) {
  const ui::Rect place = Place();
  if (width_ != place.right - place.left || height_ != place.bottom - place.top) StartTimer(kArrange, 0);  // not while it is painted
  if (!std::exchange(painted_, true)) StartTimer(kStart, kStartStep);
  if (!started_ || width_ == 0 || progress_) return;  // the storeys pass through its memory

  const plan::PlanState& state = project_.state;
  const ui::Rect view = state.scope.client;
  if (!picture_) picture_ = platform::MakePicture(view.right, view.bottom);
  if (std::exchange(stale_, false)) {
    plan::PlanDrawing drawing(picture_->Surface(), state, {view.right, view.bottom});
    drawing.Draw();
    drawing.DrawPickedPoints();
  }
  canvas.Draw(*picture_, {0, Cad_2::kHeight, view.right, Cad_2::kHeight + view.bottom});
  DrawMarker(canvas);
}

void Cad_1::DrawMarker(ui::Canvas& canvas) {
  constexpr int kArm = 10;
  const plan::PlanState& state = project_.state;
  const ui::Rect view = state.scope.client;
  canvas.SetClip(ui::Rect{0, Cad_2::kHeight, view.right, Cad_2::kHeight + view.bottom});
  if (const int member = controller_.MemberAtMarker()) {
    plan::PlanDrawing drawing(canvas, state, {.width = view.right, .height = view.bottom, .top = Cad_2::kHeight});
    drawing.Highlight(state.currentKind, member - 1);
  }
  const ui::Point at = state.scope.ToScreen(state.marker);
  const auto cross = [&](ui::Colour colour, int edge) {  // an edge parts it from the lines below
    const int arm = kArm + edge, half = 1 + edge, y = at.y + Cad_2::kHeight;
    canvas.SetBrush({platform::Brush::Solid, colour});
    canvas.Fill(ui::Rect{at.x - arm, y - half, at.x + arm + 1, y + half + 1});
    canvas.Fill(ui::Rect{at.x - half, y - arm, at.x + half + 1, y + arm + 1});
  };
  cross(kBlack, 2);
  cross(kWhite, 0);
  canvas.SetClip({});
}

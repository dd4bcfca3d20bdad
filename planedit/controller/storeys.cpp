// Jobs that take whole storeys, and the programs that change them
#include "planedit/controller/controller.h"

#include "planedit/placement/storey_copy.h"

namespace plan {

// ---- storeys ------------------------------------------------------------------------------------------------------

bool Controller::RefusesUpperStoreys(bool upper) {
  if (!upper || state_.keyPlan.earthwork == 0) return false;
  host_.Message(
      "現在土工事の計算のため、他の階層の基礎を基礎階で使用しています。\n\n"
      "上階の入力は“基礎のコピー処理”で復旧処理後に使用可能となります。",
      "警告！");
  return true;
}

void Controller::ChooseStorey(std::optional<int> storey) {
  if (storey && *storey != state_.currentStorey && !RefusesUpperStoreys(*storey > 0) && project_.ChangeStorey(*storey)) {
    DropFlags();
    host_.ForgetMovedWalls();
  }
  Rest();
}

void Controller::KeepSlitChoice(bool slits) {
  if ((state_.spec.refitSlits != 0) == slits) return;
  state_.spec.refitSlits = slits;
  UpdateRecord<EstimationSpec>(project_.owner, PathOf(state_.folder, "ksn.dat"), [=](EstimationSpec& spec) { spec.refitSlits = slits; });
}

void Controller::CopyStorey(CopyChoice choice) {
  std::ranges::sort(choice.storeys);
  const bool chosen = choice.kinds != 0 && !choice.storeys.empty();
  if (!chosen || RefusesUpperStoreys(choice.storeys.back() > 0) || !project_.Save()) return Rest();
  KeepSlitChoice(choice.slits);
  const int home = state_.currentStorey;
  const auto copy = std::make_shared<StoreyCopy>(project_, choice.kinds);
  Begin({choice.storeys, [this, copy](int storey) { return copy->Into(project_, host_, storey); }, [this, home](bool) { Return(home); }});
}

void Controller::ChangeSections(Refit refit, bool slits) {
  if (refit == kNone) return Rest();
  KeepSlitChoice(slits);
  DropFlags();
  if (refit == kThisStorey) return Begin({{state_.currentStorey}, [this](int) { return project_.RefitMembers(); }, [](bool) {}});
  if (!project_.Save()) return Rest();
  std::vector<int> storeys;
  for (int storey = 0; storey <= Storeys(state_.keyPlan); ++storey) storeys.push_back(storey);
  const auto refitStorey = [this](int storey) {
    return project_.files.ReadStorey(state_, storey) && project_.RefitMembers() && project_.Save();
  };
  const auto end = [this, home = state_.currentStorey](bool done) {
    Return(home);
    if (done) StartSectfix();
  };
  Begin({storeys, refitStorey, end, true});
}

void Controller::GoOn() {
  if (waiting_ != Waiting::Work) return;
  const int storey = work_.storeys.front();
  work_.storeys.erase(work_.storeys.begin());
  const bool done = work_.each(storey);
  if (done && !work_.storeys.empty()) return Begin(std::move(work_));
  const Work finished = std::exchange(work_, {});
  progress.clear();
  host_.ForgetMovedWalls();
  Rest();
  finished.end(done);
}

void Controller::Return(int home) {
  state_.modifiedKinds = 0;  // what could not be stored has been told
  project_.RenewLines();
  if (!project_.files.ReadStorey(state_, home)) Do(Effect::Leave);
}

// ---- other programs -----------------------------------------------------------------------------------------------

void Controller::StartSectfix() {  // adapts the placed members of all storeys
  if (!project_.Release()) return;
  waiting_ = Waiting::Sectfix;
  Do(Effect::StartSectfix);
}

void Controller::EndSectfix() {
  if (waiting_ != Waiting::Sectfix) return;
  Rest();
  ReloadStorey();
}

void Controller::ReloadStorey() {
  if (waiting_ == Waiting::Work) return;
  if (!project_.Reload() && state_.modifiedKinds == 0) return Do(Effect::Leave);  // told; there is nothing to edit
  Do(Effect::Redraw);
}

void Controller::SaveStorey() {
  if (waiting_ != Waiting::Work) project_.Save();
}

void Controller::SetNextMiscItem(int number) {
  state_.keyPlan.nextMiscItem = number;
  UpdateRecord<KeyPlan>(project_.owner, PathOf(state_.folder, "kpl.dat"), [=](KeyPlan& building) { building.nextMiscItem = number; });
}

void Controller::SectionRegistered(bool change) {
  if (waiting_ == Waiting::Work) return;
  if (!change) project_.ReadSections();
  if (change && waiting_ == Waiting::Nothing) StartSectfix();
  Do(Effect::Redraw);
}

void Controller::Begin(Work work) {
  work_ = std::move(work);
  waiting_ = Waiting::Work;
  prompt = kCalculating;
  progress = work_.tells ? NameOf(project_, work_.storeys.front()) + " を処理中です。" : "";
  Do(Effect::GoOn);
}

}  // namespace plan

#include "planedit/placement/project.h"

#include <memory>
#include <utility>

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/files/old_sizes.h"
#include "plan/storey/aux_lines.h"
#include "planedit/placement/noted_proposals.h"
#include "planedit/placement/walls_above.h"

namespace plan {

using namespace takeoff;

namespace {

constexpr const char* kWarning = "警告！";

BuildoutFiles WorkLines(Owner owner, Folder folder) { return {owner, "", PathOf(folder, "f-trn.tmp")}; }

}  // namespace

Project::Project(Owner owner, PlanHost& host, const std::string& folder)
    : owner(owner), files(owner, folder), lines(WorkLines(owner, folder)), engine(state, host, lines), host_(host) {
  state.folder = folder;
}

// ---- start

bool Project::ReadBuilding() {
  if (!ReadKeyPlan(owner, state.folder, state.keyPlan, state.blocks)) {
    if (platform::Exists(PathOf(state.folder, "kpl.dat"))) return false;  // told
    platform::Beep();
    platform::Box(owner, "先に、キープラン入力を行って下さい！", "Error !");
    return false;
  }
  state.currentFootingDepth = -ToMm(state.keyPlan.foundationDepth[0]);
  return true;
}

bool Project::ReadSettings() {
  const int version = ReadTakeoffVersion(owner, state.folder);
  if (version >= 0 && version < TakeoffOptions::kOldestVersion) {
    platform::Beep();
    platform::Box(owner, "このデータは Ver7.10 以前のデータです。\n\nデータを変更する必要があります！", kWarning);
  }
  const auto isWhole = [](platform::File& file) { return file.Size() > 0 && file.Size() % sizeof(ProposalsRecord) == 0; };
  if (platform::Exists(PathOf(state.folder, kProposalsFile))) CheckFile(owner, state.folder, kProposalsFile, isWhole);
  if (version < TakeoffOptions::kOldestVersion || !ReadUsrFile(owner, user) || !ReadRules()) return false;
  ReadAuxLines(owner, state);
  return true;
}

bool Project::OpenFiles() {
  if (!OpenMemberFiles()) return false;
  RenewLines();
  return true;
}

bool Project::OpenMemberFiles() {
  while (!files.Open()) {
    if (!platform::Ask(owner, "部材ファイルが使用中のため、入力出来ません。\n\nもう一度開きますか？", kWarning)) return false;
  }
  return true;
}

bool Project::RenewLines() {
  lines = BuildoutFiles(owner, "", "");                         // closes them
  lines.OpenLines();                                            // there are none until all is done, which is told when they are needed
  if (!CreateBuildoutFiles(owner, state.folder)) return false;  // none then: an old copy would be saved over the lines that came after it
  losses = FindLosses(state.folder, state.keyPlan, files.Held());
  if (losses.unopened) return ShowFileError(owner, PathOf(state.folder, losses.unopened), FileFault::Open), false;
  BuildoutFiles work = WorkLines(owner, state.folder);
  if (!work.FillUpTo(losses.highestLine)) return false;
  lines = std::move(work);
  return true;
}

bool Project::OpenLines() { return lines.OpenLines() || RenewLines(); }

// ---- the storey and its files

bool Project::Save(bool heard) {
  if (!state.modified) return true;
  if (!NoteProposals(owner, state)) return false;
  engine.ForgetMemberNumbers();  // beams and footings are sorted
  WallsAbove walls;
  if (!walls.Fit(state, files, lines) || (!heard && !walls.boxes.empty())) {  // they stay as they are; the take-off asks for 断面変更
    walls.storey = nullptr;
    MarkOldSizes(state.folder);
  }
  if (!files.WriteStorey(state, lines, walls.storey.get())) return false;
  if (heard)
    for (const auto& [text, caption] : walls.boxes) host_.Message(text, caption);
  return true;
}

bool Project::SaveOrDrop() {
  return Save() || platform::Ask(owner, "階データの書き込みに失敗しました。\n\n保存せずに続けますか？", kWarning, platform::Icon::Question,
                                 platform::OnEnter::No);
}

bool Project::ChangeStorey(int storey) {
  if (!SaveOrDrop()) return false;
  const bool dropped = state.modified;
  if (!files.ReadStorey(state, storey)) return false;
  engine.ForgetMemberNumbers();
  if (dropped) RenewLines();
  return true;
}

bool Project::Release() {
  if (!Save()) return false;
  files.Close();
  return true;
}

bool Project::Reload() {
  if (files.IsOpen() ? !Save() : !OpenMemberFiles()) return false;
  engine.ForgetMemberNumbers();
  return RenewLines() && files.ReadStorey(state, state.currentStorey);
}

bool Project::LoadNeighbours() { return files.LoadLowerStorey(state) && files.LoadUpperStorey(state); }

bool Project::ReadSections() {
  if (state.modified && !NoteProposals(owner, state)) return false;
  Sections sections;
  if (!ReadKeyPlan(owner, state.folder, state.keyPlan, state.blocks) || !plan::ReadSections(owner, state, state.currentStorey, sections))
    return false;
  state.now.sections = std::move(sections);
  state.storeyBelow = state.storeyAbove = -1;
  return true;
}

bool Project::ReadRules() {
  if (state.modified && !NoteProposals(owner, state)) return false;
  const auto renew = [&](auto& kept, auto read) {  // what cannot be read stays as it was
    const auto fresh = std::make_unique<std::remove_reference_t<decltype(kept)>>();
    return read(owner, state.folder, *fresh) && (kept = *fresh, true);
  };
  const CrossingBars crossingBars = state.spec.wall.crossing;
  const bool read = ReadKeyPlan(owner, state.folder, state.keyPlan, state.blocks) && renew(state.spec, ReadSpecFile) &&
                    CheckFittings(owner, state.folder, state.keyPlan) && renew(state.fittings, ReadFittingTable) &&
                    renew(options, ReadTakeoffOptions);
  if (state.spec.wall.crossing != crossingBars) state.crossingBars = state.spec.wall.crossing;
  return read;
}

// ---- sections that have changed

void Project::KeepSlitChoice(bool refit) {
  if ((state.spec.refitSlits != 0) == refit) return;
  state.spec.refitSlits = refit;
  UpdateRecord<EstimationSpec>(owner, PathOf(state.folder, "ksn.dat"), [=](EstimationSpec& spec) { spec.refitSlits = refit; });
}

bool Project::RefitMembers() {
  if (!ReadSections() || !files.LoadLowerStorey(state)) return false;
  state.proposed = NotedProposals(state);
  state.proposed.push_back(ProposalsOf(state));
  Recalculate(Item::SectionChange, 0);
  state.proposed.clear();
  return NoteProposals(owner, state);
}

void Project::Recalculate(Item item, int kinds, const std::function<void()>& change) {
  const Item mode = std::exchange(state.mode, item);
  const int points = std::exchange(state.picked.count, 0);  // those of another job would move walls
  const int kindsBefore = std::exchange(state.operationKinds, kinds);
  engine.RecalculateStorey(change);
  state.mode = mode;
  state.picked.count = points;
  state.operationKinds = kindsBefore;
  state.grid = CollectGrid(state);
}

std::string NameOf(const Project& project, int storey) {
  const KeyPlan& building = project.state.keyPlan;
  return project.user.storeysByName != 0 ? std::string(building.storeyName[storey].view()) : Format("%d 階", storey);
}

}  // namespace plan

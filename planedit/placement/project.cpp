#include "planedit/placement/project.h"

#include <utility>

#include "common/core/number.h"
#include "plan/storey/aux_lines.h"

namespace plan {
namespace {

constexpr int kOldestVersion = 710, kSectionChange = 17;
constexpr const char* kWarning = "警告！";

BuildoutFiles WorkLines(Owner owner, Folder folder) { return {owner, "", PathOf(folder, "f-trn.tmp")}; }

}  // namespace

Project::Project(Owner owner, PlanHost& host, const std::string& folder)
    : owner(owner), files(owner, folder), lines(WorkLines(owner, folder)), engine(state, host, lines) {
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
  if (version >= 0 && version < kOldestVersion) {
    platform::Beep();
    platform::Box(owner, "このデータは Ver7.10 以前のデータです。\n\nデータを変更する必要があります！", kWarning);
    return false;
  }
  ReadUsrFile(owner, user);
  ReadSpecFile(owner, state.folder, state.spec);
  ReadFittingTable(owner, state.folder, state.fittings);
  RenewLines();
  ReadAuxLines(owner, state);
  return true;
}

bool Project::OpenFiles() {
  while (!files.Open()) {
    if (!platform::Ask(owner, "部材ファイルが使用中のため、入力出来ません。\n\nもう一度開きますか？", kWarning)) return false;
  }
  return true;
}

bool Project::RenewLines() {
  lines = BuildoutFiles(owner, "", "");  // closes them
  const bool copied = CreateBuildoutFiles(owner, state.folder);
  lines = WorkLines(owner, state.folder);
  return copied;
}

// ---- the storey and its files

bool Project::Save() {
  if (state.modifiedKinds == 0) return true;
  const bool wanted =
      !files.LinesChangedByOthers() || platform::Ask(owner, "ふかし明細が拾い出し処理で更新されています。\n\n上書きしますか？", "注　意！");
  return wanted && files.WriteStorey(state, lines);
}

bool Project::SaveOrDrop() {
  return Save() || platform::Ask(owner, "階データの書き込みに失敗しました。\n\n保存せずに続けますか？", kWarning, platform::Icon::Question,
                                 platform::OnEnter::No);
}

bool Project::ChangeStorey(int storey) {
  if (!SaveOrDrop()) return false;
  const bool dropped = state.modifiedKinds != 0;
  if (!files.ReadStorey(state, storey)) return false;
  if (dropped) RenewLines();
  return true;
}

bool Project::Release() {
  if (!Save()) return false;
  files.Close();
  return true;
}

bool Project::Reload() {
  if (files.IsOpen() ? !Save() : !OpenFiles()) return false;
  return RenewLines() && files.ReadStorey(state, state.currentStorey);
}

bool Project::LoadNeighbours() { return files.LoadLowerStorey(state) && files.LoadUpperStorey(state); }

bool Project::ReadSections() {
  Sections sections;
  if (!ReadKeyPlan(owner, state.folder, state.keyPlan, state.blocks) || !plan::ReadSections(owner, state, state.currentStorey, sections))
    return false;
  state.now.sections = std::move(sections);
  state.storeyBelow = state.storeyAbove = -1;
  return true;
}

// ---- sections that have changed

bool Project::RefitMembers() {
  if (!ReadSections() || !files.LoadLowerStorey(state)) return false;
  Recalculate(kSectionChange, 0);
  return true;
}

void Project::Recalculate(int menuItem, int kinds) {
  const int mode = std::exchange(state.mode, menuItem);
  const int points = std::exchange(state.picked.count, 0);  // those of another job would move walls
  state.operationKinds = kinds;
  engine.RecalculateStorey();
  state.mode = mode;
  state.picked.count = points;
  for (int kind = 1; kind <= 6; ++kind) state.MarkModified(static_cast<MemberKind>(kind));
  state.grid = CollectGrid(state);
}

std::string NameOf(const Project& project, int storey) {
  const KeyPlan& building = project.state.keyPlan;
  return project.user.storeysByName != 0 ? std::string(building.storeyName[storey].view()) : Format("%d 階", storey);
}

}  // namespace plan

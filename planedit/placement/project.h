// The open project: one storey in memory, and the files and the engine that work on it
#pragma once
#include "common/buildout/losses.h"
#include "plan/engine/cad_sub.h"
#include "plan/storey/storey_files.h"

namespace plan {

class Project {
 public:
  Project(Owner owner, PlanHost& host, const std::string& folder);

  bool ReadBuilding();  // the key plan; false: told, there is nothing to edit
  bool ReadSettings();  // estimation specification, fittings, auxiliary lines; false: told, data of an old version
  bool OpenFiles();     // of the members, and their build-out lines; false: told, and the estimator does not want to try again

  bool Save(bool heard = true);   // when something has changed; false: told, nothing is lost. Not heard: there is nobody to read a box
  bool SaveOrDrop();              // the same, but the estimator may go on without saving
  bool ChangeStorey(int storey);  // false: the old one is still there
  bool Release();                 // saves and closes the member files: another program is going to change them
  bool Reload();                  // after it; what has changed here is saved first
  bool RenewLines();              // those of the build-out are again as they are stored
  bool OpenLines();               // their work copy, made anew if there is none; false: told
  bool LoadNeighbours();          // the storeys below and above: column heights depend on them; false: told
  bool ReadSections();            // and the key plan, after another program has registered some
  bool ReadRules();               // key plan, fittings, estimation specification, take-off options: their editors may run beside this one

  void KeepSlitChoice(bool refit);  // whether a recalculation works out their thickness anew
  bool RefitMembers();              // to the sections as they are registered now
  void Recalculate(Item item, int kinds, const std::function<void()>& change = {});  // without reading them; the storey below is loaded

  const Owner owner;
  PlanState state;
  UserSettings user{};
  TakeoffOptions options{};
  StoreyFiles files;
  BuildoutFiles lines;
  Cad_Sub engine;
  takeoff::Losses losses;  // when the lines were last renewed

 private:
  bool OpenMemberFiles();
  PlanHost& host_;
};

std::string NameOf(const Project& project, int storey);  // by name or by number, as the user has chosen

}  // namespace plan

// Where a project begins: a new one, or a folder that holds one
#pragma once
#include "common/records/key_plan.h"
#include "ui/field_dialog.h"

// What a killed program left half done is finished first. False: the data is too old, or a file is missing or damaged, which was told.
bool CanBeOpened(platform::Window owner, std::string_view folder, KeyPlan& plan);

class ProjectDialog : public ui::FieldDialog {  // what the keys mean in both
 protected:
  using FieldDialog::FieldDialog;
  void EvCommand(int key) override;
  void Command(int id) override;
  void Report() override;                // whether another project is open now
  bool Open(const std::string& folder);  // hands the project over to all programs

 private:
  bool opened_ = false;
};

class NewProjectDialog : public ProjectDialog {
 public:
  explicit NewProjectDialog(ui::Dialog& launcher);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;

 private:
  std::string proposed_;  // folder, after the building's name
};

class OpenProjectDialog : public ProjectDialog {
 public:
  OpenProjectDialog(ui::Dialog& launcher, std::string folder);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  void EvCommand(int key) override;
  void EvSelChange(int id) override;
  void EvDoubleClick(int id) override;

 private:
  void List(const std::string& folder);  // the projects that lie in it
  std::string folder_;                   // of the project that was open
  std::vector<std::string> listed_;
};

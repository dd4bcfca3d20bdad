// The registered sections of one kind of member, and the project they belong to
#pragma once
#include <vector>

#include "common/files/record_files.h"
#include "common/records/member_files.h"
#include "companions/section/form.h"

enum class Stored { Not, Done, WithOtherSizes };  // other sizes than it had, on any storey

struct ListedSection {
  SectionImage image;
  bool lacking = false;  // on this storey, which was added after it was registered: the image is that of the storey below
};

class SectionRegister {
 public:
  explicit SectionRegister(int sectionFile) : kind_(sectionFile), file_(kSectionFiles[sectionFile]) {}
  bool Open(Owner owner);  // false: told
  int Count() const { return plan_.nextSection[kind_] - 1; }
  int Capacity() const { return file_.perStorey ? limits_.columnSections : file_.capacity; }
  bool PerStorey() const { return file_.perStorey; }  // columns and girders may change from storey to storey
  int TallyGroup() const;                             // of a new section
  const KeyPlan& Plan() const { return plan_; }
  const EstimationSpec& Spec() const { return spec_; }
  bool ReadSpec(Owner owner) { return ReadSpecFile(owner, drive_.projectFolder.view(), spec_); }  // as it is now; false: told

  bool Read(Owner owner, int storey, std::vector<ListedSection>& sections);               // all of them
  bool DiffersByStorey(int number, const SectionImage& section, const Form& form) const;  // in what its form shows
  // A new section and `everywhere`: in all storeys, else only in this one; name and category are always alike.
  // One that this storey lacks also goes into the storeys above that lack it.
  Stored Store(Owner owner, int number, int storey, bool everywhere, const SectionImage& section, const Form& form);

 private:
  long long Place(int number, int storey) const;
  bool ReadOne(Owner owner, platform::File& file, int number, int storey, SectionImage& section) const;
  std::string Name() const { return PathOf(drive_.projectFolder.view(), file_.name); }
  int Storeys() const { return file_.perStorey ? ::Storeys(plan_) + 1 : 1; }

  const int kind_;
  const SectionFile& file_;
  DriveSettings drive_{};
  UserSettings user_{};
  KeyPlan plan_{};
  StoreyBlockLimits limits_{};
  EstimationSpec spec_{};
};

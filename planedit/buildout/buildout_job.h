// The build-out of the picked members, from the first entry to the lines in the work copy. The words go into the member, and its
// lines are worked out from there as in a take-off. One member keeps them in its table until they are stored, and is put back
// when they are not; a batch stores member by member.
#pragma once
#include "planedit/buildout/line_table.h"
#include "planedit/buildout/member_figures.h"

namespace plan {

struct BuildoutChoices {  // of the dialog, for all its members
  int tallyGroup = 0;
  int options = 0;  // BuildoutOption
};

class BuildoutJob {
 public:
  // For the hits of the plan, at least one; the storeys below and above are loaded. All faults are told to the owner.
  BuildoutJob(Owner owner, PlanState& state, BuildoutFiles& files);

  MemberKind Kind() const { return kind_; }
  bool IsBatch() const { return hits_.size() > 1; }
  const Hit& FirstHit() const { return hits_.front(); }
  template <class Row>
  Row& First() const {
    return *std::get<Row*>(MemberOf(FirstHit()));
  }
  const StoreyFigures& Figures() const { return figures_; }
  BuildoutChoices StoredChoices(const UserSettings& user) const;  // without a category: the user's for such a member

  BuildoutLineTable& Lines() { return lines_; }  // of a batch: none
  void ReadLines();

  // Each takes the entered words of its kind
  void TakeOff(const ColumnPlacementRecord& entered, BuildoutChoices choices);
  void TakeOff(const BeamPlacementRecord& entered, BuildoutChoices choices);
  void TakeOffNotes(const BeamPlacementRecord& entered, BuildoutChoices choices);  // the beams keep their thickness
  bool TakeOff(takeoff::SlabOpenings entered, BuildoutChoices choices);            // a slab that they do not fit stays as it is: false
  void TakeOff(const WallPlacementRecord& entered, BuildoutChoices choices);
  bool Clear();  // words and worked-out lines; false: told, that member and those after it are as they were

  bool StoreLines(BuildoutChoices choices);  // of one member; false: told, nothing is lost
  void PutBack();                            // what was not stored

 private:
  using Member = std::variant<Column*, Beam*, Slab*, Wall*>;
  Member MemberOf(const Hit& hit) const;
  BuildoutIndexRecord& FirstIndex() const;
  template <class Row, class Enter>
  void TakeOffEach(BuildoutChoices choices, Enter enter);
  template <class Row>
  void Sign(Row& member, BuildoutChoices choices) const;
  void TakeOffBeams(const BeamPlacementRecord& entered, BuildoutChoices choices, bool withFaces);
  int RunThroughEnds(const Beam& beam) const;
  bool Store(std::span<const BuildoutLineRecord> lines, BuildoutIndexRecord& index);
  bool OpenWorkCopy();
  void Tell(std::string_view text) const;

  const Owner owner_;
  PlanState& state_;
  BuildoutFiles& files_;
  const MemberKind kind_;
  const std::vector<Hit> hits_;
  const StoreyFigures figures_;
  std::optional<std::variant<Column, Beam, Slab, Wall>> before_;  // the first member, until something is stored
  BuildoutLineTable lines_;
  bool linesRead_ = false;  // else storing would wipe those in the file
};

inline constexpr const char* kTooManyVoids = "ボイドの本数が最大値(99本)を超えます！\n\nスラブを分割して登録して下さい。";

}  // namespace plan

// A storey while it is changed. Members come and go here with all that belongs to them: their build-out lines, and the numbers that others
// keep of them. What stands around them is fitted by the rooms of its kind.
// Slots count from 0. What changes a member or its build-out lines marks the storey as modified.
#pragma once
#include <functional>
#include <optional>

#include "common/files/buildout_files.h"
#include "common/geometry/nearby.h"
#include "plan/model/plan_host.h"
#include "plan/model/plan_state.h"

namespace plan {

inline bool IsEverywhere(const Box& area) { return area == takeoff::kEverywhere; }

enum class Placed { Done, Nothing, TooLong, Full };

template <class Row, class Fit>
void FitEach(MemberTable<Row>& members, Fit fit) {  // one that does not exist any more says so
  for (Row& member : members.Used()) {
    if (SectionWord(member) != 0 && !fit(member)) Empty(member);
  }
}

class Site {
 public:
  Site(PlanState& state, PlanHost& host, BuildoutFiles& lines) : state(state), storey(state.now), host(host), lines_(lines) {}

  PlanState& state;
  StoreyTables& storey;
  PlanHost& host;

  void ForgetMemberNumbers();  // after members were deleted, replaced, sorted or read: the state and the host drop those they keep

  void TellFull(int capacity, std::string_view what = "オーバーフロー！", std::string_view caption = "Error !");  // a block of members

  void Delete(MemberKind kind, int slot);  // the members behind it move up; beams and continuous footings leave a gap
  void Clear(MemberKind kind);             // all of them

  // Members that are taken off, to be placed anew. On failure the old ones stay.
  template <class Table, class Act>
  Placed Replace(Table& members, Act placeAnew) {
    const Table before = members;
    const Placed placed = placeAnew();
    if (placed != Placed::Done) {
      members = before;
      state.taken = {};
    }
    ReleaseTakenMembers();
    ForgetMemberNumbers();
    return placed;
  }

  bool CopyMemberBuildout(MemberKind kind, int from, int to);                        // slots; false: told, it has what it had
  void PasteWallBuildout(const Wall& copied, BuildoutFiles& linesThen, int slot);    // as its lines were when it was copied
  bool CopyBuildoutLines(const BuildoutIndexRecord& from, BuildoutIndexRecord& to);  // of another storey; false: told, no more fit
  void BlankLinesOfFreeSlots();                                                      // or the next member there would inherit them

 private:
  struct CopyTexts;
  template <class Row>
  bool CopyBuildout(BuildoutFiles& source, const Row& from, Row& to, const CopyTexts& texts);
  bool CopyLines(BuildoutFiles& source, const BuildoutIndexRecord& from, BuildoutIndexRecord& to, const CopyTexts& texts);
  void BlankLines(BuildoutIndexRecord& index);
  template <class Row>
  void BlankBuildout(Row& member);
  template <class Row>
  void TakeOut(MemberTable<Row>& members, int slot);
  template <class Row>
  void LeaveGap(MemberTable<Row>& members, int slot);
  void ReleaseTakenMembers();  // blanks the lines of those that did not come back

  BuildoutFiles& lines_;
};

}  // namespace plan

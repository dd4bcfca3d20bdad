// What the plan editor can ask of the plan. Whatever sets, moves, changes or deletes members here also fits what stands around them.
// Slots count from 0, member numbers from 1; 0 or -1: none.
#pragma once
#include "plan/beams/beam_fit.h"
#include "plan/beams/place_beams.h"
#include "plan/engine/point_members.h"
#include "plan/slabs/place_slabs.h"
#include "plan/slabs/slab_fit.h"
#include "plan/walls/wall_fit.h"

namespace plan {

constexpr int kEveryKind = kColumns | kBeams | kSlabs | kFootings | kWalls;

class Cad_Sub {
 public:
  Cad_Sub(PlanState& state, PlanHost& host, BuildoutFiles& lines) : site_(state, host, lines) {}

  void ForgetMemberNumbers() { site_.ForgetMemberNumbers(); }  // after members were deleted, replaced, sorted or read

  // They take the place of what lies there; on failure this stays
  Placed PlaceLineMember(LinePlacementRequest request);  // beams and continuous footings
  Placed PlaceSlabs(const SlabPlacementRequest& request);

  void DeleteMember(MemberKind kind, int slot);
  void DeleteMembers(MemberKind kind, const std::vector<int>& numbers);  // ascending
  void DeleteOnLine(MemberKind kind, Segment line, MemberShape shape, Mm level);
  void DeleteSlabs(std::span<const Point, 4> points, MemberShape shape, Mm level);
  void Clear(int kinds, std::optional<Box> area = {});  // all of these kinds, or those in an area: beams and slabs at the current level

  // Walls: the section of a line, and the walls in its panels
  bool BuildLineSection(Segment line, int direction, Mm arcLength);     // false: refused, too short or without a panel
  bool EvaluateLineSection(Segment line, int direction, Mm arcLength);  // also walls that reach past the line
  bool PreparePanelWall(std::size_t panel, WallEditRecord& record);
  void StorePanelWalls(int wall, const WallEditRecord& record);  // into every free panel; 0: a new wall for each
  void EndsFollow(const Wall& wall);  // it comes from elsewhere: its ends are free or closed as what stands there tells
  void EndsFollow(const Wall& wall, bool startClosed, bool endClosed);  // where they were taken to be otherwise than they are
  void DivideWalls(Segment line);                                       // those that stand on it: at its ends, and where others meet them
  void JoinWalls();                                                     // until then all stay in parts

  bool CopyMemberBuildout(MemberKind kind, int from, int to) { return site_.CopyMemberBuildout(kind, from, to); }
  void PasteWallBuildout(const Wall& copied, BuildoutFiles& linesThen, int slot) { site_.PasteWallBuildout(copied, linesThen, slot); }
  bool CopyBuildoutLines(const BuildoutIndexRecord& from, BuildoutIndexRecord& to) { return site_.CopyBuildoutLines(from, to); }

  // Any other change of members of these kinds, which touches the area:
  //   return cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { return StoreWhatWasEntered(); });
  // Before it, what the supports in the area have made of the members there is taken back and noted. After it, all is fitted to what
  // stands there now, from the entered axes and regions, as on a storey whose sections have changed. The area is that of the old place
  // and of the new one; a change within another one widens its area. Where slabs or walls change, beams and continuous footings stay.
  template <class Change>
  auto Refitted(const Box& area, int kinds, Change change) {
    const ChangeInProgress inProgress(*this, area, kinds);
    return change();
  }
  template <class Change>
  auto Refitted(const Box& area, Change change) {
    return Refitted(area, kEveryKind, change);
  }
  void RecalculateStorey(const std::function<void()>& change = {});  // everywhere, for the kinds of the running operation; 0: all
  void LoosenStorey(int kinds);                                      // before its members are copied into another one, which is fitted next
  void FitWalls(const Box& changed, const WallsBefore& before = {});  // alone: what stands below them has changed

 private:
  class ChangeInProgress {
   public:
    ChangeInProgress(Cad_Sub& cad, const Box& area, int kinds) : cad_(cad) { cad_.BeginChange(area, kinds); }
    ~ChangeInProgress() { cad_.EndChange(); }
    ChangeInProgress(const ChangeInProgress&) = delete;
    ChangeInProgress& operator=(const ChangeInProgress&) = delete;

   private:
    Cad_Sub& cad_;
  };
  struct Before {  // a change: what its fit has to know of
    DividedLines lines;
    Bays bays;
    WallsBefore walls;
    std::vector<BuiltOutColumn> columns;
  };
  void BeginChange(const Box& area, int kinds);
  void EndChange();
  void Delete(MemberKind kind, const std::vector<int>& numbers);
  void Loosen(const Box& area, int kinds);
  void Fit(const Box& area, int kinds, const Before& before);

  Site site_;
  int changes_ = 0;  // in progress, one within the other
  Box area_;         // that they touch
  int kinds_ = 0;    // that they change
  Before before_;
  std::optional<Box> inParts_;   // the walls there, until they are joined again
  bool changedInParts_ = false;  // since they were divided
};

}  // namespace plan

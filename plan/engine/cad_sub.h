// The geometry of the plan editor: cuts new members at their supports, keeps outlines true to the sections.
// Slots count from 0, member numbers from 1; 0 or -1: none.
// What changes a member or its build-out lines marks the storey as modified.
#pragma once
#include <functional>
#include <optional>
#include <set>
#include <utility>

#include "common/files/buildout_files.h"
#include "plan/engine/arcs.h"
#include "plan/engine/formwork.h"
#include "plan/engine/supports.h"
#include "plan/model/plan_host.h"
#include "plan/model/plan_state.h"

namespace plan {

struct LinePiece;
struct DividedLine {  // a beam or continuous footing that a support divides
  MemberKind kind{};
  LineClass direction{};
  Point at;
  bool operator==(const DividedLine&) const = default;
};
constexpr int kEveryKind = kColumns | kBeams | kSlabs | kFootings | kWalls;
enum class Placed { Done, Nothing, TooLong, Full };

struct LinePlacementRequest {
  Segment line{};
  int family = kGirder, section = 0, digit = 0;
  MemberShape shape = MemberShape::Straight;
  bool projectBase = false;  // of a footing, beyond its free ends
  Alignment alignment;
  Mm level = 0;  // top of a beam, underside of a footing
  int concreteKind = 0;
  BeamPlacementRecord beam{};  // its formwork, extension, build-out, joints and priority
};

struct SlabPlacementRequest {
  std::array<Point, 4> corners{};  // of a region two opposite ones, of an arc its chord
  int section = 0;
  MemberShape shape = MemberShape::Rectangle;
  Mm level = 0;
  std::array<int, 3> formwork{};  // bottom, side, top
  int concreteKind = 0;
};

class Cad_Sub {
 public:
  Cad_Sub(PlanState& state, PlanHost& host, BuildoutFiles& lines) : state_(state), host_(host), lines_(lines) {}

  void ForgetMemberNumbers();  // after members were deleted, replaced, sorted or read: the state and the host drop those they keep

  // Beams and continuous footings. They take the place of what lies there; on failure this stays.
  Placed PlaceLineMember(LinePlacementRequest request);  // an arc rises as the placement state says
  void DeleteBeamsOnLine(Segment line, MemberShape shape, Mm level);
  void DeleteFootingsOnLine(Segment line, MemberShape shape, Mm level);
  void SetBeamFormwork(MemberShape shape);  // of every beam on the picked line, as the placement state has it

  // Slabs
  Placed PlaceSlabs(const SlabPlacementRequest& request);  // in place of what lies there; on failure this stays
  void DeleteSlabs(std::span<const Point, 4> points, MemberShape shape, Mm level);
  void SetSlabFormwork(MemberShape shape);  // of those at the picked points

  // Walls: the section of a line, and the walls in its panels. Wall numbers count from 1.
  bool BuildLineSection(Segment line, int direction, Mm arcLength);     // false: refused, too short or without a panel
  bool EvaluateLineSection(Segment line, int direction, Mm arcLength);  // also walls that reach past the line
  void StoreWallEdit(const WallEditRecord& record, int wall);
  bool PreparePanelWall(std::size_t panel, WallEditRecord& record);
  void PanelWallEnds(WallEditRecord& record, int endingBreak) const;   // axis and outline of the wall in the panel that ends there
  void StorePanelWalls(int wall, WallEditRecord record);               // into every free panel; 0: a new wall for each
  Point BreakEndPosition(int atBreak, Point end, Segment axis) const;  // where a wall ends at what stands there
  void TrimOpenings(int wall, Mm length, Mm height);
  void EndsFollow(const Wall& wall);  // it comes from elsewhere: the fit frees and closes its ends as what stands there tells
  void EndsFollow(const Wall& wall, bool startClosed, bool endClosed);  // where they were taken to be otherwise than they are
  void JoinAcrossWalls();  // those on the line of the section that were set piece by piece, since others crossed it, and run through
  static int HeightClass(Mm height);

  // Build-out of members
  void BlankBuildoutIndex(MemberKind kind, int slot);
  void ReleaseTakenMembers();                                                        // blanks the lines of those that did not come back
  bool CopyMemberBuildout(MemberKind kind, int from, int to);                        // slots; false: told, it has what it had
  void PasteWallBuildout(const Wall& copied, BuildoutFiles& linesThen, int slot);    // as its lines were when it was copied
  bool CopyBuildoutLines(const BuildoutIndexRecord& from, BuildoutIndexRecord& to);  // of another storey; false: told, no more fit

  // Deleting. Without an area the whole storey is cleared.
  void DeleteMember(MemberKind kind, int slot);  // the members behind it move up; beams and continuous footings leave a gap
  void ClearColumns(std::optional<Box> area = {});
  void ClearBeams(std::optional<Box> area = {});  // an area: at the current level, as for slabs
  void ClearSlabs(std::optional<Box> area = {});
  void ClearIsolatedFootings(std::optional<Box> area = {});
  void ClearContinuousFootings(std::optional<Box> area = {});
  void ClearWalls(std::optional<Box> area = {});

  // Fitting members to what stands around them: plan/engine/fit.h
  template <class Change>
  auto Refitted(const Box& area, int kinds, Change change) {  // what touches the area, after members of these kinds have changed
    const ChangeInProgress inProgress(*this, area, kinds);
    return change();
  }
  template <class Change>
  auto Refitted(const Box& area, Change change) {
    return Refitted(area, kEveryKind, change);
  }
  void RecalculateStorey(const std::function<void()>& change = {});  // everywhere, for the kinds of the running operation; 0: all
  void LoosenStorey(int kinds);                                      // before its members are copied into another one, which is fitted next
  void FitWalls(const Box& changed);                                 // alone: what stands below them has changed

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
  void BeginChange(const Box& area, int kinds);
  void EndChange();
  void LoosenMembers(const Box& area, int kinds);
  void LoosenLines(const Box& area);  // beams and continuous footings
  void LoosenWalls(const Box& changed);
  void Fit(const Box& area, int kinds);
  void FitColumns();
  void FitIsolatedFootings();
  void FitLines(const Box& area);
  void FitSlabs(const Box& area);
  void NoteBays(const Box& changed);
  void DivideBays();

  template <class Row>
  Placed PlaceStraight(MemberTable<Row>& members, const Row& whole);
  Placed PlaceArcBeam(const LinePlacementRequest& request);
  Placed StoreArcBeam(const LinePlacementRequest& request, const ArcData& arc);
  template <class Row>
  std::vector<Row> TakeFromLine(MemberTable<Row>& members, const Row& whole);
  void TakeOver(const std::vector<Beam>& before, Beam& piece);
  void TakeOver(const std::vector<ContinuousFooting>& before, ContinuousFooting& piece);
  template <class Row>
  void AddPiece(MemberTable<Row>& members, int slot, const Row& whole, const LinePiece& shape);

  void InitNewPanelWall(std::size_t panel, WallEditRecord& record) const;
  bool StoreInPanel(const LineSection::Panel& panel, WallEditRecord& record, int wall);  // false: it would be too short
  void JoinWalls(const Box& area);
  void ReachOverCorners(int wall);
  void NoteSlitAtColumn(const Wall& wall, bool atEnd);
  void TakeSlitsAtColumns(Wall& wall);
  void FitWall(int wall, std::set<std::string>& lostOpenings);
  void BlankLines(BuildoutIndexRecord& index);
  void BlankLinesOfFreeSlots();  // or the next member there would inherit them
  struct CopyTexts;
  template <class Row>
  bool CopyBuildout(BuildoutFiles& source, const Row& from, Row& to, const CopyTexts& texts);
  bool CopyLines(BuildoutFiles& source, const BuildoutIndexRecord& from, BuildoutIndexRecord& to, const CopyTexts& texts);
  template <class Row>
  void BlankBuildout(Row& member);
  template <class Row>
  void Delete(MemberTable<Row>& members, int slot);
  template <class Row>
  void Clear(MemberTable<Row>& members);
  template <class Table, class Act>
  Placed Replace(Table& members, Act placeAnew) {  // on failure the old members stay
    const Table before = members;
    const Placed placed = placeAnew();
    if (placed != Placed::Done) {
      members = before;
      state_.taken = {};
    }
    ReleaseTakenMembers();
    ForgetMemberNumbers();
    return placed;
  }
  void HandDown(std::vector<Slab>& before, std::span<Slab> now);
  Placed FillRegion(const Slab& whole);

  PlanState& state_;
  PlanHost& host_;
  BuildoutFiles& lines_;
  int changes_ = 0;                   // in progress, one within the other
  Box fitArea_;                       // that they touch
  int fitKinds_ = 0;                  // that they change
  std::vector<DividedLine> divided_;  // before them
  std::vector<Slab> bays_;            // before them: as one slab each
  std::vector<Point> wallsDividedAt_;
  struct WallEnd {
    Point at;  // just outside
    bool closed;
  };
  std::vector<WallEnd> wallEnds_;
  struct SlitPlace {
    int storey;
    Point at;  // just outside the end of a wall
    bool operator==(const SlitPlace&) const = default;
  };
  std::vector<SlitPlace> slitsAtColumns_;  // also where the column has gone: it may be set again
};

}  // namespace plan

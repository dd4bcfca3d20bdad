#include "planedit/buildout/buildout_job.h"

#include <utility>

#include "common/buildout/beam_buildout_bars.h"
#include "common/core/number.h"
#include "common/geometry/plan_shape.h"
#include "common/records/member_files.h"
#include "plan/bodies/bodies.h"
#include "plan/model/buildout_words.h"
#include "planedit/buildout/line_entry.h"

namespace plan {

using namespace takeoff;

namespace {

std::string BadIndex(int number) { return Format("ふかしインデックスの値が異常です！(%d)", number); }
std::string BadIndex(LineFault fault) { return BadIndex(fault.byHand ? 10 : 9); }

void CopyNotes(const BeamPlacementRecord& from, BeamPlacementRecord& to) {
  to.buildoutMode = from.buildoutMode;
  to.extraMainBars = from.extraMainBars;
  to.extraStirrups = from.extraStirrups;
  to.extraWebBars = from.extraWebBars;
  to.extraTies = from.extraTies;
  to.extraTieCount = from.extraTieCount;
}

void MarkPiece(Beam& beam, const Hit& hit) {
  beam.pieceLength = hit.piece;
  beam.pieceFromStart = hit.atStart;
  if (hit.atStart) beam.buildoutRunFlags = beam.buildoutRunFlags | kPieceAtStart;
}

}  // namespace

BuildoutJob::BuildoutJob(Owner owner, PlanState& state, BuildoutFiles& files)
    : owner_(owner), state_(state), files_(files), kind_(state.currentKind), hits_(state.hits), figures_(state) {
  std::visit([&](const auto* member) { before_ = *member; }, MemberOf(FirstHit()));
}

BuildoutJob::Member BuildoutJob::MemberOf(const Hit& hit) const {
  const int slot = hit.member - 1;
  switch (kind_) {
    case MemberKind::Column: return &state_.now.columns[slot];
    case MemberKind::Beam: return &state_.now.beams[slot];
    case MemberKind::Slab: return &state_.now.slabs[slot];
    default: return &state_.now.walls[slot];
  }
}

BuildoutIndexRecord& BuildoutJob::FirstIndex() const {
  return *std::visit([](auto* member) { return &member->buildout; }, MemberOf(FirstHit()));
}

BuildoutChoices BuildoutJob::StoredChoices(const UserSettings& user) const {
  return std::visit(
      [&](const auto* member) {
        const int group = member->buildoutTallyGroup;
        return BuildoutChoices{group != 0 ? group : user.tallyGroup[SectionsOf(*member)], member->buildoutFlags.flags};
      },
      MemberOf(FirstHit()));
}

void BuildoutJob::PutBack() {
  if (before_) std::visit([&]<class Row>(const Row& member) { First<Row>() = member; }, *before_);
}

void BuildoutJob::Tell(std::string_view text) const { platform::Box(owner_, text, "Error !"); }

// ---- the work copy

bool BuildoutJob::OpenWorkCopy() {
  if (files_.OpenLines() && (linesRead_ || IsBatch())) return true;
  platform::Box(owner_, "F-TRN.DAT", "FILE OPEN ERROR !");
  return false;
}

void BuildoutJob::ReadLines() {
  if (IsBatch()) return;
  if (!files_.OpenLines()) return void(OpenWorkCopy());
  BuildoutIndexRecord& index = FirstIndex();
  const auto read = takeoff::ReadLines(index, files_);
  linesRead_ = read.has_value();
  if (!read) return;
  lines_ = BuildoutLineTable(*read);
  if (const LineFault fault = CheckIndex(index, BuildoutLineTable::kLines, files_))
    Tell(BadIndex(fault));
  else if (CheckLines(index, *read))
    Tell("この部材の明細が失われています。\n\n入力し直して、終了 [F10] で登録して下さい。");
  DropBadNumbers(index, files_.LineCount());  // what he enters anew gets other numbers
}

bool BuildoutJob::Store(std::span<const BuildoutLineRecord> lines, BuildoutIndexRecord& index) {
  if (!OpenWorkCopy()) return false;
  const LineFault fault = takeoff::StoreLines(lines, index, files_);
  if (fault.kind == LineFault::kBadIndex) Tell(BadIndex(fault));
  if (fault.kind == LineFault::kNoRoom) Tell(Format("F-TRN.DAT ファイルのオーバーフロー！(%d)", fault.byHand ? 9 : 8));
  if (fault) return false;
  std::ranges::replace(index.inUse, '\0', kFree);
  state_.modified = true;
  before_.reset();
  return true;
}

template <class Row>
void BuildoutJob::Sign(Row& member, BuildoutChoices choices) const {
  member.buildoutTallyGroup = choices.tallyGroup;
  member.buildoutFlags.section = static_cast<std::uint16_t>(SectionWord(member));
  member.buildoutFlags.flags = static_cast<std::uint16_t>(choices.options);
  member.buildoutKindCode = figures_.KindCodeOf(member);
}

bool BuildoutJob::StoreLines(BuildoutChoices choices) {
  if (IsBatch()) return true;
  MemberLines lines = lines_.SplitLinesByKind();
  if (kind_ == MemberKind::Beam) {
    const int pictures = BarPicturesOf(figures_.Of(First<Beam>()));
    for (BuildoutLineRecord& line : lines) SetBarPictures(line, pictures);
  }
  if (!Store(lines, FirstIndex())) return false;
  std::visit([&](auto* member) { Sign(*member, choices); }, MemberOf(FirstHit()));
  return true;
}

// ---- working out the lines

// `enter` writes the words; false: this member refuses them
template <class Row, class Enter>
void BuildoutJob::TakeOffEach(BuildoutChoices choices, Enter enter) {
  if (IsBatch()) PutBack();
  for (const Hit& hit : hits_) {
    Row& member = *std::get<Row*>(MemberOf(hit));
    const Row before = member;
    Sign(member, choices);
    if (!enter(member, hit)) {
      member = before;
      continue;
    }
    BuildoutSheet sheet = IsBuiltOut(member) ? figures_.LinesOf(member) : BuildoutSheet();
    KeepMaterials(sheet, true, true, true);
    if (!IsBatch()) return lines_.ReplaceComputed(sheet);
    if (!Store(sheet.lines, member.buildout)) {
      member = before;
      return;
    }
  }
}

void BuildoutJob::TakeOff(const ColumnPlacementRecord& entered, BuildoutChoices choices) {
  TakeOffEach<Column>(choices, [&](Column& column, const Hit&) {
    std::ranges::copy(entered.buildoutThickness, column.buildoutThickness);
    const ColumnSectionRecord* section = state_.now.sections.Of(column);
    if (section && section->shape == ColumnShape::Circle) std::ranges::fill(column.buildoutThickness, entered.buildoutThickness[0]);
    column.buildoutAnchorFlags = entered.buildoutAnchorFlags;
    return true;
  });
}

void BuildoutJob::TakeOff(const WallPlacementRecord& entered, BuildoutChoices choices) {
  TakeOffEach<Wall>(choices, [&](Wall& wall, const Hit&) {
    std::ranges::copy(entered.buildoutThickness, wall.buildoutThickness);
    std::ranges::copy(entered.buildoutArea, wall.buildoutArea);
    return true;
  });
}

bool BuildoutJob::TakeOff(SlabOpenings entered, BuildoutChoices choices) {
  bool refused = false, tooMany = false;
  TakeOffEach<Slab>(choices, [&](Slab& slab, const Hit&) {
    const SlabExtent extent = figures_.ExtentOf(slab);
    if (entered.voids && IsBatch()) tooMany |= !entered.LayVoids(extent);
    entered.StoreIn(slab);
    const bool fits = FitsSlab(figures_.Of(slab), extent);
    refused |= !fits;
    return fits;
  });
  if (refused || tooMany) platform::Beep();
  if (tooMany) Tell(kTooManyVoids);
  if (refused && entered.voids) Tell("ボイドの径が大きすぎます！");
  if (refused && !entered.voids && !IsBatch()) Tell("開口部の面積が大きすぎます！");
  return !refused;
}

void BuildoutJob::TakeOff(const BeamPlacementRecord& entered, BuildoutChoices choices) { TakeOffBeams(entered, choices, true); }
void BuildoutJob::TakeOffNotes(const BeamPlacementRecord& entered, BuildoutChoices choices) { TakeOffBeams(entered, choices, false); }

void BuildoutJob::TakeOffBeams(const BeamPlacementRecord& entered, BuildoutChoices choices, bool withFaces) {
  bool unsound = false;
  TakeOffEach<Beam>(choices, [&](Beam& beam, const Hit& hit) {
    CopyNotes(entered, beam);
    if (withFaces) std::ranges::copy(entered.buildoutThickness, beam.buildoutThickness);
    if (RulesOutJoint(beam)) beam.buildoutMode = BeamBuildout::kNoJoint;
    if (withFaces || IsBatch()) {
      std::ranges::copy(entered.slabThickness, beam.slabThickness);
      beam.buildoutRunFlags = IsBatch() ? RunThroughEnds(beam) : entered.buildoutRunFlags & kBothRunOn;
      MarkPiece(beam, hit);
    }
    const BeamBuildout figures = figures_.Of(beam);
    unsound |= IsBuiltOut(beam) && figures.bars && MainBarCount(figures) != 0 && !StirrupsFitSection(figures);
    return true;
  });
  if (!unsound) return;
  platform::Beep();
  Tell(kUnsoundSection);
}

// The added bars of a batch run on from one of its beams into the next
int BuildoutJob::RunThroughEnds(const Beam& beam) const {
  const std::size_t firstEnd = FirstEndOf(OutlineOf(beam));
  int ends = 0;
  for (const std::size_t end : {0u, 1u}) {
    if (std::ranges::count(hits_, figures_.BeamBeyond(beam, end), &Hit::member) != 0)
      ends |= end == firstEnd ? kFirstRunsOn : kSecondRunsOn;
  }
  return ends;
}

bool BuildoutJob::Clear() {
  const auto clear = [&](auto* member) {
    if (!OpenWorkCopy()) return false;
    if (CheckIndex(member->buildout, kBlockLines, files_)) {
      constexpr int kBeforeFirst = 10, kAtWall = 14;
      Tell(BadIndex(kind_ == MemberKind::Wall ? kAtWall : kBeforeFirst + static_cast<int>(kind_)));
      return false;
    }
    if (IsBatch() && !Store(BuildoutSheet().lines, member->buildout)) return false;
    const BuildoutChoices kept{member->buildoutTallyGroup};
    ClearBuildoutWords(*member);
    lines_.ReplaceComputed({});
    if (IsBatch() ? HasHandLines(member->buildout) : lines_.HasHandLines()) Sign(*member, kept);
    return true;
  };
  if (IsBatch()) PutBack();
  return std::ranges::all_of(hits_, [&](const Hit& hit) { return std::visit(clear, MemberOf(hit)); });
}

}  // namespace plan

#include "planedit/buildout/line_entry.h"

#include <cmath>

#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "planedit/buildout/bar_proposals.h"
#include "platform/charset.h"

namespace plan {

using namespace takeoff;

namespace {

using namespace cell;

constexpr struct {  // in the order of the figures
  MemberKind kind;
  WeldLimit welds;
  const char* lacksData;
} kMembers[] = {{MemberKind::Column, WeldLimit::Columns,
                 "ふかし厚さ、又は柱の鉄筋データが入力されていません！\n\nふかし厚さ、又は断面データを確認して下さい。"},
                {MemberKind::Beam, WeldLimit::Beams,
                 "ふかし厚さ、又は梁の鉄筋データが入力されていません！\n\nふかし厚さ、又は断面データを確認して下さい。"},
                {MemberKind::Slab, WeldLimit::Slabs, "鉄筋データが異常です！"},
                {MemberKind::Wall, WeldLimit::Walls,
                 "ふかし厚さ、又は壁の鉄筋データが入力されていません！\n\nふかし厚さ、又は断面データを確認して下さい。"}};

Entered Refused(Id id, const char* box = nullptr) { return {id, true, box}; }

Mm Whole(double mm) { return RoundHalfUp(mm); }
double PerBar(const BuildoutLineRecord& line) { return (line.barLength + line.anchorage + line.extraLength + line.lap) / 1000; }

void Blank(BuildoutLineRecord& line, LinePage page, Id first, Id last) {
  for (const NumberCell& cell : CellsOf(page)) {
    if (cell.id >= first && cell.id <= last) SetValue(line, cell.id, 0);
  }
}

}  // namespace

MemberKind KindOf(const MemberFigures& member) { return kMembers[member.index()].kind; }

LineEditBuffer::LineEditBuffer(const BuildoutLineRecord& line, int kind, LinePage page, UsualKinds& usual, const MemberFigures& member,
                               const EstimationSpec& spec)
    : page_(page), usual_(usual), member_(member), spec_(spec) {
  if (IsComment(line.kind) == IsComment(kind)) line_ = line;  // a comment lies where the quantities would
  line_.kind = kind;
  if (IsComment(kind)) return;
  if (page == LinePage::Bars) {
    if (line_.barKind == 0) return;
    splicesPerBar_ = SupplementaryBarDefaults(member, line_.barKind, spec).bar.weldsPerBar;
    if (line_.welds != ProductOf(line_, kWelds)) splicesPerBar_ = 0;
    return;
  }
  if (line_.concreteKind != 0) usual.concrete = line_.concreteKind;
  if (line_.formworkKind != 0) usual.formwork = line_.formworkKind;
  line_.concreteKind = usual.concrete;
  line_.formworkKind = usual.formwork;
}

Id LineEditBuffer::FirstCell() const { return IsComment(line_.kind) ? kComment : CellsOf(page_).front().id; }

Id LineEditBuffer::After(Id id) const {
  const auto cells = CellsOf(page_);
  const auto at = std::ranges::find(cells, id, &NumberCell::id);
  return std::distance(at, cells.end()) > 1 ? at[1].id : kNone;
}

std::string LineEditBuffer::Text(Id id) const {
  if (id == kKind) return Format("%d", int{line_.kind});
  if (IsComment(line_.kind)) return id == kComment ? std::string(CommentOf(line_)) : "";
  return CellText(line_, id, spec_);
}

Entered LineEditBuffer::Enter(Id id, std::string_view text) {
  switch (id) {
    case kComment: SetComment(line_, text); return {kNone};
    case kName: SetName(line_, text); return {FirstCell()};
    case kBarKind: return EnterBarKind(Number(text));
    case kDiameter: return EnterDiameter(text);
    case kVolume:
      if (line_.concreteKind == 0) return Refused(kConcrete, "コンクリートＮｏ．を入力後、実行して下さい。");
      break;
    case kArea:
      if (line_.formworkKind == 0) return Refused(kFormwork, "型枠Ｎｏ．を入力後、実行して下さい。");
      break;
    case kTotal:
      if (line_.barSize == 0) return Refused(kDiameter, "鉄筋の径を入力後、実行して下さい。");
      break;
    default: break;
  }
  return EnterNumber(*FindCell(id), platform::HalfWidth(text));  // the input method may still be on after a name
}

Entered LineEditBuffer::EnterNumber(const NumberCell& cell, std::string_view text) {
  double value = cell.decimals != 0 ? Real(text) : Number(text);
  const bool inDiameters = cell.id >= kAnchorage && cell.id <= kLap && (text.ends_with('d') || text.ends_with('D'));
  if (inDiameters) value = RoundTo10(Real(text), DiameterOfIndex(spec_, line_.barSize));
  const BuildoutLineRecord before = line_;
  if ((cell.id == kBarPlaces && value == 0) || !Set(cell.id, value) || !WorkOutAfter(cell.id, before)) {
    line_ = before;
    return Refused(cell.id);
  }
  if (cell.id == kConcrete) usual_.concrete = line_.concreteKind;
  if (cell.id == kFormwork) usual_.formwork = line_.formworkKind;
  return {After(cell.id)};
}

bool LineEditBuffer::Set(Id id, double value) {
  const NumberCell& cell = *FindCell(id);
  if (!(value >= cell.least && value <= cell.most)) return false;
  SetValue(line_, id, value);
  return true;
}

// What its sizes make of a quantity
double LineEditBuffer::ProductOf(const BuildoutLineRecord& line, Id quantity) const {
  switch (quantity) {
    case kVolume: {
      const int places = line.concretePlaces;
      return std::copysign(LineVolume(Whole(line.concreteWidth), Whole(line.concreteHeight), Whole(line.concreteLength), places), places);
    }
    case kArea: {
      const int places = line.formworkPlaces;
      return std::copysign(LineArea(Whole(line.formworkWidth), Whole(line.formworkLength), places), places);
    }
    case kTotal: return BarTotal(line.lengthPerBar, line.bars, line.places);
    default: return splicesPerBar_ * line.bars * line.places;
  }
}

// One that was typed stays while the sizes change
bool LineEditBuffer::WorkOutAfter(Id id, const BuildoutLineRecord& before) {
  const auto follows = [&](Id quantity) { return ValueOf(before, quantity) == ProductOf(before, quantity); };
  const BuildoutLineRecord& line = line_;
  switch (id) {
    case kWidth:
    case kHeight:
    case kLength: return !follows(kVolume) || Set(kVolume, ProductOf(line, kVolume));
    case kPlaces:
      return (line.concreteWidth == 0 && line.concreteHeight == 0 && line.concreteLength == 0) || Set(kVolume, ProductOf(line, kVolume));
    case kFormworkWidth:
    case kFormworkLength: return !follows(kArea) || Set(kArea, ProductOf(line, kArea));
    case kFormworkPlaces: return (line.formworkWidth == 0 && line.formworkLength == 0) || Set(kArea, ProductOf(line, kArea));
    case kBarLength:
    case kAnchorage:
    case kExtra: return LineRebarTotals();
    case kLap:
      if (PerBar(line) != 0 && !Set(kPerBar, PerBar(line))) return false;
      [[fallthrough]];
    case kPerBar:
    case kBars: return (!follows(kTotal) || Set(kTotal, ProductOf(line, kTotal))) && (!follows(kWelds) || SetWelds());
    case kBarPlaces: return SetBarTotal(line.lengthPerBar) && SetWelds();
    default: return true;
  }
}

// What comes out 0 leaves the figure that the estimator may have typed
bool LineEditBuffer::LineRebarTotals() {
  const double perBar = PerBar(line_);
  return (perBar == 0 || Set(kPerBar, perBar)) && SetBarTotal(perBar) && (line_.welds != 0 || SetWelds());
}

bool LineEditBuffer::SetBarTotal(double perBar) {
  const double total = BarTotal(perBar, line_.bars, line_.places);
  return total == 0 || Set(kTotal, total);
}

bool LineEditBuffer::SetWelds() {
  const double welds = ProductOf(line_, kWelds);
  const bool welded = IsWelded(spec_, kMembers[member_.index()].welds, 0, DiameterOfIndex(spec_, line_.barSize));
  return welds == 0 || line_.barKind != kAddedMain || !welded || Set(kWelds, welds);
}

Entered LineEditBuffer::EnterBarKind(int kind) {
  if (kind == 0) {
    Blank(line_, page_, kBarKind, kBarPlaces);
    return {kNone};
  }
  if (!BarKindName(KindOf(member_), kind)) return Refused(kBarKind);
  if (line_.barKind != 0 && line_.barKind != kind) Blank(line_, page_, kBarKind, kWelds);
  line_.barKind = kind;
  if (line_.barSize != 0) return {kDiameter};

  const auto [bar, state] = SupplementaryBarDefaults(member_, kind, spec_);
  splicesPerBar_ = bar.weldsPerBar;
  const std::pair<Id, int> proposed[] = {{kDiameter, DiameterToSizeIndex(bar.diameter)},
                                         {kBarLength, bar.length},
                                         {kAnchorage, bar.anchorage1},
                                         {kExtra, bar.anchorage2},
                                         {kLap, bar.lap},
                                         {kBars, bar.bars},
                                         {kBarPlaces, bar.places}};
  for (const auto& [id, value] : proposed) {
    if (!Set(id, value)) SetValue(line_, id, 0);
  }
  LineRebarTotals();
  if (state == BarProposal::kUnsoundSection) return {kDiameter, true, kUnsoundSection};
  if (state == BarProposal::kLacksData) return {kDiameter, true, kMembers[member_.index()].lacksData, "注　意 !"};
  return {kDiameter};
}

Entered LineEditBuffer::EnterDiameter(std::string_view text) {
  const int diameter = Number(text);
  int size = 0;
  if (text.ends_with('+')) {
    if (line_.barKind != kAddedHoop && line_.barKind != kAddedStirrup)
      return Refused(kDiameter, "高強度せん断補強筋は、帯筋又は､肋筋にのみ使用可能です。");
    size = FindHighStrengthDiameterIndex(diameter, 0, spec_);
  } else if (text.size() == 2 && FindDiameterIndex(diameter, 0, spec_) != 0) {
    size = DiameterToSizeIndex(diameter);
  }
  return Set(kDiameter, size) ? Entered{After(kDiameter)} : Refused(kDiameter);
}

BuildoutLineRecord LineEditBuffer::Committed() const {
  BuildoutLineRecord line = line_;
  if (IsComment(line.kind) || page_ != LinePage::Concrete) return line;
  const auto inOnePlace = [&](Id places, Id quantity) {  // nobody has said how many
    SetValue(line, places, 1);
    SetValue(line, quantity, ProductOf(line, quantity));
  };
  if (line.concreteVolume == 0 && line.concretePlaces == 0) inOnePlace(kPlaces, kVolume);
  if (line.formworkArea == 0 && line.formworkPlaces == 0) inOnePlace(kFormworkPlaces, kArea);
  if (line.concreteVolume == 0) Blank(line, page_, kWidth, kVolume);
  if (line.formworkArea == 0) Blank(line, page_, kFormworkWidth, kArea);
  return line;
}

}  // namespace plan

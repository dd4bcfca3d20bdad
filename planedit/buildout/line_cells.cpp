#include "planedit/buildout/line_cells.h"

#include "common/bars/bar_texts.h"
#include "common/core/number.h"
#include "common/core/text.h"
#include "common/records/key_plan.h"
#include "common/rules/lengths.h"

namespace plan {

using namespace takeoff;

namespace {

using namespace cell;

// clang-format off
constexpr NumberCell kConcreteCells[] = {
    {kWidth,          6, 0, 0, 999999},
    {kHeight,         6, 0, 0, 999999},
    {kLength,         6, 0, 0, 999999},
    {kPlaces,         3, 0, -99, 999},
    {kConcrete,       1, 0, 1, 8},
    {kVolume,         8, 2, -9999.99, 99999.99},
    {kFormworkWidth,  6, 0, 0, 999999},
    {kFormworkLength, 6, 0, 0, 999999},
    {kFormworkPlaces, 3, 0, -99, 999},
    {kFormwork,       2, 0, 1, 12},
    {kArea,           8, 2, -9999.99, 99999.99}};
constexpr NumberCell kBarCells[] = {
    {kBarKind,   1, 0, 0, 7},
    {kDiameter,  2, 0, 1, 99},
    {kBarLength, 6, 0, 0, 999999},
    {kAnchorage, 5, 0, 0, 99999},
    {kExtra,     5, 0, 0, 99999},
    {kLap,       5, 0, 0, 99999},
    {kPerBar,    7, 3, 0, 999.999},
    {kBars,      3, 0, 0, 32767},
    {kBarPlaces, 3, 0, -32767, 32767},
    {kTotal,     8, 2, -9999.99, 99999.99},
    {kWelds,     5, 1, -99.9, 999.5}};
// clang-format on

template <class Line, class Act>
void WithField(Line& line, Id id, Act act) {
  switch (id) {
    case kWidth: return act(line.concreteWidth);
    case kHeight: return act(line.concreteHeight);
    case kLength: return act(line.concreteLength);
    case kPlaces: return act(line.concretePlaces);
    case kConcrete: return act(line.concreteKind);
    case kVolume: return act(line.concreteVolume);
    case kFormworkWidth: return act(line.formworkWidth);
    case kFormworkLength: return act(line.formworkLength);
    case kFormworkPlaces: return act(line.formworkPlaces);
    case kFormwork: return act(line.formworkKind);
    case kArea: return act(line.formworkArea);
    case kBarKind: return act(line.barKind);
    case kDiameter: return act(line.barSize);
    case kBarLength: return act(line.barLength);
    case kAnchorage: return act(line.anchorage);
    case kExtra: return act(line.extraLength);
    case kLap: return act(line.lap);
    case kPerBar: return act(line.lengthPerBar);
    case kBars: return act(line.bars);
    case kBarPlaces: return act(line.places);
    case kTotal: return act(line.totalLength);
    case kWelds: return act(line.welds);
    default: return;
  }
}

char LetterOf(std::string_view letters, int kind) {
  return kind >= 1 && kind <= std::ssize(letters) ? letters[static_cast<std::size_t>(kind - 1)] : ' ';
}

}  // namespace

std::span<const NumberCell> CellsOf(LinePage page) { return page == LinePage::Concrete ? std::span(kConcreteCells) : kBarCells; }

const NumberCell* FindCell(int id) {
  for (const LinePage page : {LinePage::Concrete, LinePage::Bars}) {
    for (const NumberCell& cell : CellsOf(page)) {
      if (cell.id == id) return &cell;
    }
  }
  return nullptr;
}

double ValueOf(const BuildoutLineRecord& line, Id id) {
  double value = 0;
  WithField(line, id, [&]<class T>(const Le<T>& field) { value = T{field}; });
  return value;
}

void SetValue(BuildoutLineRecord& line, Id id, double value) {
  const double shown = Real(Format("%.*f", FindCell(id)->decimals, value));
  WithField(line, id, [&]<class T>(Le<T>& field) { field = shown == 0 ? T{} : static_cast<T>(shown); });
}

int DiameterOfIndex(const EstimationSpec& spec, int size) {
  const int product = size - kFirstHighStrengthSize;
  if (size < kFirstHighStrengthSize) return NominalDiameterOfIndex(size);
  if (product >= std::min<int>(spec.highStrengthCount[0], EstimationSpec::kHighStrengthBars)) return 0;
  return Number(spec.tallyColumn[0][EstimationSpec::kStandardDiameters + product].view());
}

std::string CellText(const BuildoutLineRecord& line, Id id, const EstimationSpec& spec) {
  if (id == kName) return std::string(line.name.view());
  const double value = ValueOf(line, id);
  if (value == 0) return "";
  if (id == kDiameter) return Format("%2d%s", DiameterOfIndex(spec, line.barSize), line.barSize >= kFirstHighStrengthSize ? "+" : "");
  const NumberCell& cell = *FindCell(id);
  return Format("%*.*f", cell.width, cell.decimals, value);
}

const char* BarKindName(MemberKind member, int barKind) {
  constexpr struct {
    MemberKind member;
    const char* names[7];
  } kNames[] = {{MemberKind::Column, {"補主筋", "補帯筋"}},
                {MemberKind::Beam, {"補主筋", nullptr, "補肋筋", "補腹筋", "補巾止"}},
                {MemberKind::Slab, {"上端筋", "下端筋", "巾止め", "補強筋"}},
                {MemberKind::Wall, {nullptr, nullptr, nullptr, nullptr, nullptr, "補壁縦", "補壁横"}}};
  for (const auto& row : kNames) {
    if (row.member == member && barKind >= 1 && barKind <= std::ssize(row.names)) return row.names[barKind - 1];
  }
  return nullptr;
}

const char* HeaderOf(LinePage page) {
  return page == LinePage::Concrete ? " No. 区分         Ｗ(mm) Ｈ     Ｌ  か所 ｺﾝNo. (\xF5\x40)     Ｗ(mm) Ｌ  か所 型No. (㎡) "
                                    : " No. 区分       配筋   径  主長(mm) 定着/余長 継手   全長(m)  本 か所    ｍ    圧接";
}

std::string RowText(const BuildoutLineRecord& line, int number, LinePage page, MemberKind member, const EstimationSpec& spec) {
  constexpr int kRowBytes = 81, kNameBytes = 7;
  std::string row = Format("%2d  %d", number, int{line.kind});
  if (IsComment(line.kind)) return std::string(CutText(row + "    ※ " + std::string(CommentOf(line)), kRowBytes));
  if (!IsDetail(line.kind)) return row;

  const auto add = [&](std::initializer_list<Id> ids) {
    for (const Id id : ids) {
      const std::string text = CellText(line, id, spec);
      row += ' ' + (text.empty() ? Padded("", FindCell(id)->width) : text);
    }
  };
  row += ' ' + Padded(line.name.view(), kNameBytes);
  if (page == LinePage::Concrete) {
    add({kWidth, kHeight, kLength});
    row += ' ';
    add({kPlaces});
    row += Format(" %c", line.concreteVolume != 0 ? LetterOf(kConcreteLetters, line.concreteKind) : ' ');
    add({kVolume});
    row += ' ';
    add({kFormworkWidth, kFormworkLength});
    row += ' ';
    add({kFormworkPlaces});
    row += Format(" %c", line.formworkArea != 0 ? LetterOf(kFormworkLetters, line.formworkKind) : ' ');
    add({kArea});
    return row;
  }
  const char* const name = BarKindName(member, line.barKind);
  const std::string diameter = CellText(line, kDiameter, spec);
  row += Format("  %s ", name ? name : "　　　") + Padded(diameter.empty() ? "" : (diameter.ends_with('+') ? 'U' : 'D') + diameter, 4);
  row += Padded(CellText(line, kBarLength, spec), FindCell(kBarLength)->width);
  add({kAnchorage, kExtra, kLap, kPerBar});
  row += ' ';
  add({kBars, kBarPlaces, kTotal, kWelds});
  return row;
}

}  // namespace plan

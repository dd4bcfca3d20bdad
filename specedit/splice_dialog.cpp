// The estimator fills in the sentences that say how many splices a bar has
#include <algorithm>
#include <cmath>

#include "common/core/number.h"
#include "specedit/dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kHeading = 100, kSentence = 200, kFirst = 201, kLast = 222, kDifference = 230, kHint = 999;
constexpr int kToEcho = 100;                                               // the label that repeats a bound in the next line
constexpr int kLengths[] = {201, 203, 205, 207, 211, 213, 215, 217, 221};  // the others up to kLast are numbers of splices

struct Bands {  // of beams: the fields of one rule
  int firstBound, below, secondBound, between, above;
};
constexpr Bands kBands[] = {{205, 206, 207, 208, 209}, {215, 216, 217, 218, 219}};

// A field stands in the blanks of its sentence, from a byte on
constexpr int kLeft = 62, kByte = 4;
constexpr Box In(int byte, int y) { return {kLeft + kByte * byte, y - 2, 20, 11}; }
constexpr Box Echo(int byte, int y) { return {kLeft + kByte * byte + 2, y, 17, 8}; }
constexpr Box Line(int y) { return {kLeft, y, 262, 8}; }

// clang-format off
const Control kControls[] = {
    {Centred, kHeading,   {6, 8, 48, 9}, "一　般"},
    {Label,   kSentence,  Line(8), "D13以下の鉄筋は     mごとに     か所の継手があるものとする。\tD16以上の鉄筋は     mごとに     か所の継手があるものとする。", {0, 13}},
    {Edit,    {201, 204}, In(15, 8), "", {12 * kByte, 0}, 2, {0, 13}},

    {Centred, kHeading,   {6, 40, 48, 9}, "基礎梁"},
    {Label,   kSentence,  Line(40), "基礎梁の長さが     m未満は     か所、\t         m以上     m未満は     か所、\t　　　     　　　　m以上は     か所あるものとする。", {0, 13}},
    {Edit,    {205, 208}, In(14, 40), "", {12 * kByte, 0}, 2, {0, 13}},
    {Edit,    209,        In(26, 66)},
    {Label,   305,        Echo(4, 53)},
    {Label,   307,        Echo(14, 66)},

    {Centred, kHeading,   {6, 85, 48, 9}, "柱\t基礎柱", {0, 19}},
    {Label,   kSentence,  Line(85), "各階ごとに     か所、これに     mごとに     か所追加する。\t主筋の長さが     m以上の場合に、     か所の継ぎ手を設ける。", {0, 19}},
    {Edit,    210,        In(10, 85)},
    {Edit,    {211, 212}, In(27, 85), "", {12 * kByte, 0}},
    {Edit,    {213, 214}, In(12, 104), "", {20 * kByte, 0}},

    {Centred, kHeading,   {6, 123, 48, 9}, "梁"},
    {Label,   kSentence,  Line(123), "梁の長さが     m未満は     か所、\t     m以上     m未満は     か所、\t　     　　　　m以上は     か所あるものとする。", {0, 13}},
    {Edit,    {215, 218}, In(10, 123), "", {12 * kByte, 0}, 2, {0, 13}},
    {Edit,    219,        In(22, 149)},
    {Label,   315,        Echo(0, 136)},
    {Label,   317,        Echo(10, 149)},

    {Centred, kHeading,   {6, 168, 48, 9}, "床　板"},
    {Label,   kSentence,  Line(168), "床板ごとに     か所の継手があるものとし、\tこれに床板の辺の長さ     mごとに     か所の継手を加える。", {0, 13}},
    {Edit,    220,        In(10, 168)},
    {Edit,    {221, 222}, In(20, 181), "", {12 * kByte, 0}},

    {Centred, kHeading,    {6, 200, 48, 9}, "異径圧接"},
    {Label,   kSentence,   Line(200), "異径圧接時の径の差の上限値は   mmとする。"},
    {Edit,    kDifference, {kLeft + kByte * 28, 198, 12, 11}},

    {Button,  kF10,       {84, 216, 74, 14}, "[F10] 確定"},
    {Button,  kEscape,    {172, 216, 74, 14}, kCancelCaption},
    {Label,   kHint,      {6, 235, 320, 9}},
};
const Tint kTints[] = {
    {kHeading, kYellow, kDarkBlue}, {kSentence, kBlue}, {{305, 317}, kBlue}, {{kFirst, kDifference}, kBlack, kLightYellow}, {kHint, kMagenta},
};
const Layout IDD_DIALOG_24 = {"継手一般事項", 330, 247, kControls, kTints, kLightGrey};

Rules SplicingRules() {
  Rules rules = {
      .fields = {},
      .moves = {
          {kEnter, {kFirst, kLast}, By(+1), kDifference}, {kEnter, kDifference, kF10},
          {kDown,  {kFirst, kLast}, By(+1), kDifference}, {kDown,  kDifference, kF10},  {kDown, kF10, kEscape},
          {kUp,    {kFirst, kLast}, By(-1)},              {kUp,    kDifference, kLast}, {kUp,   kF10, kDifference}, {kUp, kEscape, kF10},
      },
      .report = {UM_BAR_GENERAL_CHILD_DONE, kF3},
      .hintLine = kHint,
  };
  for (const int id : kLengths) rules.fields.push_back({id, 5, "%4.1f", "※継ぎ手を設ける鉄筋の長さを 0.5ｍ単位で入力して下さい。 0.5 ～ 15.0ｍの範囲"});
  rules.fields.push_back({{kFirst, kLast}, 5, "%4.1f", "※継ぎ手のか所数を 0.5か所単位で入力して下さい。  0.0 ～ 3.0か所の範囲"});
  rules.fields.push_back({kDifference, 5, "%2d", "※異径圧接が行われる径の差の上限値を入力して下さい。"});
  return rules;
}

I32& TenthsOf(SpliceRules& r, int id) {
  I32* const words[] = {
      &r.thin.interval, &r.thin.count, &r.thick.interval, &r.thick.count,
      &r.foundationBeam.firstBound, &r.foundationBeam.below, &r.foundationBeam.secondBound, &r.foundationBeam.between, &r.foundationBeam.above,
      &r.column.perStorey, &r.column.interval, &r.column.added,
      &r.foundationColumn.from, &r.foundationColumn.count,
      &r.beam.firstBound, &r.beam.below, &r.beam.secondBound, &r.beam.between, &r.beam.above,
      &r.slab.perSlab, &r.slab.interval, &r.slab.added,
  };
  return *words[id - kFirst];
}
// clang-format on

class Ksn_24 : public SettingsDialog {
 public:
  Ksn_24(Dialog& owner, Session& session) : SettingsDialog(owner, session, IDD_DIALOG_24, SplicingRules(), IDA_ACCEL_2) {}

 private:
  double Value(int id) const { return Real(Entry(id)); }

  void ShowSpec() override {
    for (int id = kFirst; id <= kLast; ++id) {
      SetEntry(id, Format("%4.1f", TenthsOf(session_.spec.splice, id) * 0.1));
      SetText(id + kToEcho, Entry(id));
    }
    SetEntry(kDifference, Format("%2d", int{session_.spec.splice.weldDifference}));
  }

  bool Allows(int id, const std::string& text) const {
    const double value = TypedNumber(text);
    if (id == kDifference) return value >= 5 && value <= 15;
    if (2 * value != std::floor(2 * value)) return false;
    if (std::ranges::count(kLengths, id) == 0) return value >= 0 && value <= 3;
    const auto bands = std::ranges::find(kBands, id, &Bands::secondBound);
    return value >= 0.5 && value <= 15 && (bands == std::end(kBands) || value > Value(bands->firstBound));
  }

  bool TakeEntry(int id, std::string& text) override {
    if (Allows(id, text)) return true;
    platform::Beep();
    Focus(id);  // selects the text, to be typed again
    return false;
  }

  void EvEntered(int id) override {
    SetText(id + kToEcho, Entry(id));
    Follow(kEnter);
  }

  bool StoreSpec() override {
    for (const Bands& bands : kBands) {
      if (Value(bands.firstBound) >= Value(bands.secondBound))
        return Refuse(bands.firstBound, "鉄筋長さの範囲指定に間違いが有ります。", "Error !");
    }
    for (const Bands& bands : kBands) {
      if (Value(bands.below) > Value(bands.between) || Value(bands.between) > Value(bands.above))
        return Refuse(bands.below, "継手か所数の指定に間違いが有ります。", "Error !");
    }
    for (int id = kFirst; id <= kLast; ++id) TenthsOf(session_.spec.splice, id) = ParseDigitsWithoutPoint(Entry(id));
    session_.spec.splice.weldDifference = Number(Entry(kDifference));
    return true;
  }
};

}  // namespace

std::unique_ptr<Dialog> SpliceDialog(Dialog& owner, Session& session) { return std::make_unique<Ksn_24>(owner, session); }

}  // namespace specedit

#include "planedit/dialogs/details/top_bar_dialog.h"

#include "common/core/number.h"
#include "plan/bodies/supports.h"

using namespace ui;

namespace {

constexpr int kOk = DetailDialog::kOk, kCancel = DetailDialog::kCancel;

constexpr struct End {
  plan::BeamEnds mask;
  int group, bySpec, entered, length;  // controls
  const char *side, *sideOfVertical;
} kStart = {plan::kAtStart, 130, 101, 102, 201, "［左側］", "［下側］"}, kEnd = {plan::kAtEnd, 140, 103, 104, 202, "［右側］", "［上側］"};

const Control kControls[] = {
    {Label, DetailDialog::kTitle, {6, 4, 120, 8}, "トップ筋長さ指定"},
    {Label, DetailDialog::kHeader, {6, 15, 180, 8}},
    {Frame, kStart.group, {6, 28, 178, 38}},
    {Radio, {kStart.bySpec, kStart.entered}, {16, 38, 72, 10}, "積算仕様で拾う\t主長＋余長", {0, 13}},
    {Edit, kStart.length, {92, 50, 24, 11}},
    {Frame, kEnd.group, {6, 70, 178, 38}},
    {Radio, {kEnd.bySpec, kEnd.entered}, {16, 80, 72, 10}, "積算仕様で拾う\t主長＋余長", {0, 13}},
    {Edit, kEnd.length, {92, 92, 24, 11}},
    {Label, DetailDialog::kText, {119, 52, 10, 8}, "mm\tmm", {0, 42}},
    {Button, kOk, {50, 113, 40, 13}, "OK"},
    {Button, kCancel, {100, 113, 40, 13}, "CANCEL"},
};
const Tint kTints[] = {
    {{kStart.bySpec, kEnd.entered}, kWhite}, {{kStart.group, DetailDialog::kTitle}, kWhite}, {DetailDialog::kHeader, kWhite}};
const Layout IDD_DIALOG_TOPS = {"ﾄｯﾌﾟ筋主長", 190, 131, kControls, kTints, DetailDialog::kGreenGround, 12};

const std::vector<Move> kMoves = {{kEnter, kStart.bySpec, kStart.entered},
                                  {kEnter, kStart.entered, kEnd.bySpec, kOk},
                                  {kEnter, kStart.length, kEnd.bySpec, kOk},
                                  {kEnter, kEnd.bySpec, kEnd.entered},
                                  {kEnter, kEnd.entered, kOk},
                                  {kEnter, kEnd.length, kOk},
                                  {kUp, {kStart.entered, kEnd.entered}, By(-1)},
                                  {kUp, kOk, kCancel},
                                  {kDown, {kStart.bySpec, kEnd.bySpec}, By(+1)},
                                  {kDown, kCancel, kOk}};

}  // namespace

Cad_Tops::Cad_Tops(PlanWindow& plan, int ends) : BeamDetailDialog(plan, IDD_DIALOG_TOPS, plan::AnswerCode::TopBars, kMoves), ends_(ends) {
  SetLimit({kStart.length, kEnd.length}, kLengthDigits);
}

void Cad_Tops::ShowSpec() {
  SetText(kHeader, Header());
  for (const End& end : {kStart, kEnd}) {
    const bool present = (ends_ & end.mask) != 0;
    const int length = end.mask == plan::kAtStart ? beam_.topBarLengthAtStart : beam_.topBarLengthAtEnd;
    SetText(end.group, direction_ == plan::LineClass::Vertical ? end.sideOfVertical : end.side);
    for (const int id : {end.bySpec, end.entered, end.length}) Enable(id, present);
    if (!present) continue;
    ShowLength(end.length, length);
    Tick(length != 0 ? end.entered : end.bySpec);
  }
  Focus(ends_ & plan::kAtStart ? kStart.bySpec : kEnd.bySpec);
}

void Cad_Tops::EvSetFocus(int id) {
  for (const End& end : {kStart, kEnd}) {
    if (id == end.length) Tick(end.entered);
  }
}

void Cad_Tops::EvCommand(int key) {
  for (const End& end : {kStart, kEnd}) {  // from one end to the other an arrow chooses nothing
    if ((key == kDown && Focused() == end.bySpec) || (key == kUp && Focused() == end.entered)) return void(FollowAndChoose(key));
  }
  const int id = key == kEnter ? Focused() : 0;
  for (const End& end : {kStart, kEnd}) {
    if (id == end.entered && Ticked(id)) return void(Focus(end.length));
    if (id == end.entered) SetText(end.length, "");
    if (id != end.length) continue;
    const int length = Number(Text(id));
    if (length < 0) return platform::Beep();
    ShowLength(id, length);
    Tick(length != 0 ? end.entered : end.bySpec);
  }
  DetailDialog::EvCommand(key);
}

bool Cad_Tops::StoreSpec() {
  const auto lengthAt = [&](const End& end) { return Ticked(end.bySpec) ? 0 : Number(Text(end.length)); };
  for (const End& end : {kStart, kEnd}) {
    if (lengthAt(end) < 0) return BeepAt(end.length);
  }
  answer_.value = Halves(lengthAt(kStart), lengthAt(kEnd));
  return true;
}

#include "planedit/dialogs/buildout_editor/slab_takeoff_panel.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"

using namespace ui;
using takeoff::SlabOpenings;

namespace {

enum : int { kOpenings = 101, kVoids, kSquare, kRound, kByArea, kBottom, kSide };
enum : int { kHeading = 120, kBottomName, kSideName, kSizeName = 131, kSizeUnit, kSecondName, kSecondUnit, kLengthUnit = 141, kCountUnit };
enum : int { kSize = 201, kSecond, kPitch, kEdge, kAlongX = 211, kAlongY, kLength, kCount };
constexpr int kLongest = 32000;
constexpr const char *kWrong = "入力エラー！", *kNoPitch = "ボイドのピッチを入力して下さい！",
                     *kNarrowPitch = "ボイドのピッチが小さすぎます！";

const Control kControls[] = {
    // clang-format off
    {Label,    kHeading,            {1, 2, 150, 8}},
    {Radio,    {kOpenings, kVoids}, {4, 14, 56, 10}, "スラブ開口\t中空スラブ", {62, 0}},
    {Radio,    {kSquare, kByArea},  {4, 26, 60, 10}, "４角形\t円形\t断面積＆周長", {42, 0}},
    {Label,    kBottomName,         {2, 42, 8, 8}},
    {DropDown, kBottom,             {11, 40, 64, 12}},
    {Label,    kSideName,           {77, 42, 8, 8}},
    {DropDown, kSide,               {86, 40, 64, 12}},
    {Label,    kSizeName,           {4, 59, 16, 8}},
    {Edit,     kSize,               {22, 57, 32, 11}},
    {Label,    kSizeUnit,           {56, 59, 10, 8}},
    {Label,    kSecondName,         {80, 59, 16, 8}},
    {Edit,     kSecond,             {98, 57, 32, 11}},
    {Label,    kSecondUnit,         {132, 59, 10, 8}, "mm"},
    {Label,    150,                 {26, 104, 10, 8}, "P2\tP1", {46, 0}},
    {Label,    135,                 {4, 119, 16, 8}, "Ｐ１\tＰ２", {76, 0}},
    {Edit,     {kPitch, kEdge},     {22, 117, 32, 11}, "", {76, 0}},
    {Label,    136,                 {56, 119, 10, 8}, "mm\tmm", {76, 0}},
    {Label,    210,                 {4, 134, 42, 8}, "ボイド向き"},
    {Radio,    {kAlongX, kAlongY},  {54, 133, 42, 10}, "Ｘ方向\tＹ方向", {46, 0}},
    {Edit,     kLength,             {22, 148, 32, 11}},
    {Label,    kLengthUnit,         {56, 150, 18, 8}},
    {Edit,     kCount,              {78, 148, 16, 11}},
    {Label,    kCountUnit,          {96, 150, 18, 8}},
    {Button,   {801, 802},          {20, 166, 52, 12}, "スタート(&A)\t拾い出し(&S)", {60, 0}},
    // clang-format on
};
const Tint kTints[] = {{{kHeading, 150}, {0, 0, 223}}, {210, {0, 0, 223}}};
const Layout IDD_DIALOG_FS = {"", 152, 179, kControls, kTints, kLightGrey, 12};

const Rules kRules = {.fields = {{{kSize, kSecond}, 9, "%s"}, {{kPitch, kEdge}, 5, "%s"}, {kLength, 7, "%s"}, {kCount, 2, "%s"}},
                      .moves = {{kEnter, {kSquare, kByArea}, kSize},
                                {kEnter, kBottom, kSide, kSize},
                                {kEnter, kSide, kSize},
                                {kEnter, kSecond, kPitch, kCount},
                                {kEnter, kPitch, kEdge},
                                {kEnter, kLength, kCount},
                                {kEnter, kCount, TakeoffPanel::kTakeOff}},
                      .report = {}};

std::string NumberText(int width, int number) { return number != 0 ? Format("%*d", width, number) : ""; }

std::string SizeText(const SlabOpenings& of, double size) {
  return of.form == SlabOpenings::kByArea ? Format("%6.*f", of.voids ? 3 : 2, size) : NumberText(6, plan::RoundHalfUp(size));
}

std::vector<std::string> FormworkLines(const KeyPlan& building) {
  std::vector<std::string> lines{"(型枠なし)"};
  for (const char letter : kFormworkLetters)
    lines.push_back(Format("%c:", letter) + std::string(FormworkName(building, static_cast<int>(lines.size()))));
  return lines;
}

int Listed(int formwork) { return formwork >= 0 && formwork <= std::ssize(kFormworkLetters) ? formwork : 0; }

}  // namespace

Cad_Fs::Cad_Fs(Cad_Fks& host)
    : TakeoffPanel(host, IDD_DIALOG_FS, kOpenings, kRules),
      slab_(job_.First<plan::Slab>()),
      extent_(job_.Figures().ExtentOf(slab_)),
      thickness_(job_.Figures().Of(slab_).thickness) {}

void Cad_Fs::ShowSpec() {
  const SlabSectionRecord* section = state_.now.sections.Of(slab_);
  const std::string name(section ? CutText(section->name.view(), 7) : "");
  SetText(kHeading, Format("%s (板厚：%d  X=%d  Y=%d)", name.c_str(), thickness_, extent_.x, extent_.y));
  const SlabOpenings stored = SlabOpenings::Of(slab_);
  Tick(stored.voids ? kVoids : kOpenings);
  Tick(kSquare + int{stored.form});
  Tick((laidAlongY_ = stored.alongY) ? kAlongY : kAlongX);
  SetEntry(kSize, SizeText(stored, stored.size));
  SetEntry(kSecond, NumberText(6, stored.second));
  SetEntry(kPitch, NumberText(5, stored.pitch));
  SetEntry(kEdge, NumberText(5, stored.edge));
  SetEntry(kLength, NumberText(5, stored.length));
  SetEntry(kCount, NumberText(2, stored.count));
  for (const int list : {kBottom, kSide}) Fill(list, FormworkLines(state_.keyPlan));
  Select(kBottom, Listed(stored.bottomFormwork));
  Select(kSide, Listed(stored.sideFormwork));
  ShowKindAndForm();
}

SlabOpenings Cad_Fs::Entered() const {
  const SlabOpenings::Form form = Ticked(kByArea) ? SlabOpenings::kByArea : Ticked(kRound) ? SlabOpenings::kRound : SlabOpenings::kSquare;
  return {.voids = Ticked(kVoids) != 0,
          .form = form,
          .size = form == SlabOpenings::kByArea ? Real(Entry(kSize)) : Number(Entry(kSize)),
          .second = Number(Entry(kSecond)),
          .count = Number(Entry(kCount)),
          .bottomFormwork = Selected(kBottom),
          .sideFormwork = Selected(kSide),
          .pitch = Number(Entry(kPitch)),
          .edge = Number(Entry(kEdge)),
          .length = Number(Entry(kLength)),
          .alongY = Ticked(kAlongY) != 0};
}

std::string Cad_Fs::Sizes() const {
  const SlabOpenings entered = Entered();
  if (entered.size == 0) return "";
  SlabPlacementRecord words{};
  entered.StoreIn(words);
  return {reinterpret_cast<const char*>(&words), sizeof words};
}

// ---- kind and form

void Cad_Fs::ShowKindAndForm() {
  constexpr const char* kNames[][3] = {{"ｘ辺", "mm", "ｙ辺"}, {"直径", "mm", ""}, {"面積", "㎡", "周長"}};
  const SlabOpenings entered = Entered();
  const bool voids = entered.voids;
  for (int i = 0; i < 3; ++i) SetText(kSizeName + i, kNames[entered.form][i]);
  SetText(kBottomName, voids ? "" : "底");
  SetText(kSideName, voids ? "" : "側");
  SetText(kLengthUnit, voids ? "mm×" : "");
  SetText(kCountUnit, voids ? "本" : "か所");
  Enable(kSide, !voids);
  Enable(kSecond, entered.form != SlabOpenings::kRound);
  Enable({kPitch, kEdge}, voids);
  Enable({kAlongX, kAlongY}, voids);
  Enable(kLength, voids && !job_.IsBatch());  // each slab of a batch gets as many voids as it has room for
  Enable(kCount, !voids || !job_.IsBatch());
  Repaint();
}

void Cad_Fs::PresetFormwork(int chosen) {
  if (chosen == kOpenings) {
    const SlabOpenings stored = SlabOpenings::Of(slab_);
    const int own = Listed(slab_.bottomFormwork);
    Select(kBottom, stored.voids ? own : Listed(stored.bottomFormwork));
    Select(kSide, stored.voids ? std::max(own, kPlainFormwork) : Listed(stored.sideFormwork));
  } else if (Ticked(kVoids)) {
    if (chosen != kByArea) Select(kBottom, 0);
    Select(kSide, 0);
  } else if (chosen == kRound) {
    passedSide_ = Selected(kSide);
    Select(kSide, kRoundFormwork);
  } else {
    if (passedSide_ != 0) Select(kSide, std::exchange(passedSide_, 0));
    if (chosen != kSquare) return;
    for (const int list : {kBottom, kSide}) {
      if (Selected(list) == kRoundFormwork) Select(list, kPlainFormwork);
    }
  }
}

void Cad_Fs::Command(int id) {
  if (id == kStart) return void(Focus(Ticked(kVoids) ? kVoids : kOpenings));
  if (id == kAlongX || id == kAlongY) return EvDirectionChosen();
  if (id == kTakeOff) return TakeoffPanel::Command(id);
  if (id < kOpenings || id > kByArea) return;
  if (id == kRound) SetEntry(kSecond, "");
  PresetFormwork(id);
  ShowKindAndForm();
}

void Cad_Fs::EvCommand(int key) {
  if (key == kEnter && (Focused() == kOpenings || Focused() == kVoids)) return void(Focus(kSquare + int{Entered().form}));
  if (key != fks::kEdit && key != fks::kConcretePage && key != fks::kBarPage) TakeoffPanel::EvCommand(key);
}

// ---- sizes

bool Cad_Fs::TakeEntry(int id, std::string& text) {
  const int number = Number(text);
  switch (id) {
    case kPitch: return TakePitch(text);
    case kEdge: return TakeEdgeDistance(text);
    case kLength:
    case kCount:
      if (number < 0 || number > kLongest) return Refuse(id, kWrong);
      text = Format("%*d", id == kCount ? 2 : 5, number);
      return true;
    default: return TakeSize(id, text);
  }
}

const char* Cad_Fs::FaultOfSize(int id, double size) const {
  constexpr const char* kWanted[][2] = {{"開口部の辺長を入力して下さい！", "ボイドの辺長を入力して下さい！"},
                                        {"開口部の直径を入力して下さい！", "ボイドの直径を入力して下さい！"},
                                        {"開口部の周長を入力して下さい！", "ボイドの周長を入力して下さい！"}};
  const SlabOpenings entered = Entered();
  if (id == kSize && entered.form == SlabOpenings::kByArea) {
    if (size >= 0 && size < (entered.voids ? 1 : 100)) return nullptr;
    return entered.voids ? "面積（0～0.999㎡）を入力して下さい！" : "面積（0～99.99㎡）を入力して下さい！";
  }
  if (id == kSize && entered.voids && size >= thickness_)
    return entered.form == SlabOpenings::kRound ? "直径の値が板厚より大きすぎます！" : "辺の値が板厚より大きすぎます！";
  if (!entered.voids && entered.form != SlabOpenings::kByArea && plan::ShapeOf(slab_) == MemberShape::Rectangle) {
    const plan::Mm side = id == kSecond ? extent_.y : entered.form == SlabOpenings::kRound ? std::min(extent_.x, extent_.y) : extent_.x;
    if (size > side) return "開口部がスラブからはみ出します！";
  }
  return size >= 0 && size <= kLongest ? nullptr : kWanted[entered.form][entered.voids];
}

bool Cad_Fs::TakeSize(int id, std::string& text) {
  const SlabOpenings entered = Entered();
  const bool area = id == kSize && entered.form == SlabOpenings::kByArea;
  text = area ? SizeText(entered, Real(text)) : NumberText(6, Number(text));
  const double size = Real(text);
  if (const char* fault = FaultOfSize(id, size)) return Refuse(id, fault);
  if (size == 0) {
    ClearEntries();
    return false;
  }
  if (id == kSize && !area && (entered.form == SlabOpenings::kRound || Entry(kSecond).empty())) SetEntry(kSecond, text);
  return true;
}

void Cad_Fs::ClearEntries() {
  for (const int id : {kSize, kSecond, kPitch, kEdge, kLength, kCount}) SetEntry(id, "");
  Focus(kTakeOff);
}

void Cad_Fs::EvEntered(int id) {
  if (id == kSize) return void(Focus(kSecond) || Focus(kPitch) || Focus(kCount));
  if (id == kEdge) return void(Focus(Ticked(kAlongX) ? kAlongX : kAlongY));
  Follow(kEnter);
}

void Cad_Fs::EvSetFocus(int id) {
  if (id < kSquare || id > kByArea) passedSide_ = 0;
  if (id == kCount && Number(Entry(kCount)) == 0) SetEntry(kCount, " 1");
}

// ---- the rows of voids

bool Cad_Fs::TakePitch(std::string& text) {
  const int pitch = Number(text);
  if (pitch == 0) return Refuse(kPitch, kNoPitch);
  if (pitch < Number(Entry(kSize))) return Refuse(kPitch, kNarrowPitch);
  if (pitch != Number(Entry(kPitch))) SetEntry(kCount, "");
  text = Format("%5d", pitch);
  if (Entry(kEdge).empty()) SetEntry(kEdge, text);
  return true;
}

bool Cad_Fs::TakeEdgeDistance(std::string& text) {
  const int edge = Number(text);
  if (edge < 0) return Refuse(kEdge, kWrong);
  if (Number(Entry(kPitch)) == 0) return Refuse(kPitch, kNoPitch);
  const bool changed = edge != Number(Entry(kEdge));
  SetEntry(kEdge, text = Format("%5d", edge));
  if (changed || Entry(kLength).empty() || Entry(kCount).empty()) LayVoids();
  return true;
}

void Cad_Fs::LayVoids() {
  SlabOpenings voids = Entered();
  const bool all = voids.LayVoids(extent_);
  laidAlongY_ = voids.alongY;
  SetEntry(kLength, Format("%5d", voids.length));
  SetEntry(kCount, Format("%2d", voids.count));
  if (!all) Refuse(Focused(), plan::kTooManyVoids);
}

void Cad_Fs::EvDirectionChosen() {
  const SlabOpenings voids = Entered();
  const bool sized = voids.form != SlabOpenings::kByArea;
  if (sized && voids.size == 0) return void(Refuse(kSize, "ボイドのサイズを入力して下さい！"));
  if (voids.pitch == 0 || (sized && voids.pitch < voids.size)) return void(Refuse(kPitch, sized ? kNarrowPitch : kNoPitch));
  if (voids.length == 0 || Entry(kCount).empty() || voids.alongY != laidAlongY_) LayVoids();
  if (Number(Entry(kLength)) > kLongest) {
    const std::string text = std::string(voids.alongY ? "ｙ" : "ｘ") +
                             "方向の辺の長さが32ｍをオーバーします！\n\n１本当たりのボイド長は32ｍまで入力が可能です。";
    platform::Beep();
    platform::Box(Handle(), voids.alongY ? text + "\n\n" : text, voids.alongY ? "Error !" : "注　意 !", platform::Icon::Information);
    SetEntry(kLength, Format("%5d", kLongest));
  }
  if (!Focus(kLength)) Focus(kTakeOff);
}

void Cad_Fs::CmTakeoff() {
  const SlabOpenings entered = Entered();
  const std::pair<int, bool> missing[] = {{kSize, entered.size == 0},
                                          {kSecond, entered.second == 0 && entered.form != SlabOpenings::kRound},
                                          {kPitch, entered.voids && entered.pitch == 0},
                                          {kLength, entered.voids && entered.length == 0},
                                          {kCount, entered.count == 0}};
  for (const auto& [id, isMissing] : missing) {
    if (!isMissing) continue;
    AskToClear("必要なデータが入力されていません！\n\nこのまま処理を続行すると既存の明細データは、クリアされます。\n\n処理を続行しますか？",
               id);
    return;
  }
  for (const auto& [id, size] : {std::pair(kSize, entered.size), {kSecond, entered.second}}) {  // typed for another form
    const char* const fault = Enabled(id) ? FaultOfSize(id, size) : nullptr;
    if (fault) return void(Refuse(id, fault));
  }
  ShowLines(job_.TakeOff(entered, host_.Choices()));
}

void Cad_Fs::EvPaint(Canvas& canvas) {  // a cut through the slab, with the distances of its voids
  constexpr int kEdgeAt = 20, kFirst = 104, kNext = 204, kMiddle = 168, kHalf = 13, kMeasure = 202;
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Rectangle({kEdgeAt, kMiddle - 22, 284, kMiddle + 22});
  canvas.Line({kEdgeAt, kMeasure}, {kNext, kMeasure});
  for (const int x : {kEdgeAt, kFirst, kNext}) canvas.Line({x, kMeasure - 8}, {x, kMeasure + 6});
  if (!Ticked(kVoids)) return;
  canvas.SetBrush({platform::Brush::Solid, kWhite});
  for (const int x : {kFirst, kNext}) {
    const Rect hollow = {x - kHalf, kMiddle - kHalf, x + kHalf, kMiddle + kHalf};
    Ticked(kSquare) ? canvas.Rectangle(hollow) : canvas.Ellipse(hollow);
  }
}

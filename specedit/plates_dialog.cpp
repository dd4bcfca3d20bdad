// The estimator ticks the bars that end in an anchor plate
#include "specedit/dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kTitle = 100, kRow = 300;
constexpr Ids kOfColumns = {201, 202}, kOfBeams = {203, 209}, kBoxes = {201, 209};  // in the order of the bits of their words

// clang-format off
const Control kControls[] = {
    {Frame,    kTitle,     {50, 10, 60, 34}, "\t\t\t\t", {0, 36}},
    {Frame,    kRow,       {112, 10, 168, 34}, "\t\t\t\t", {0, 36}},
    {Centred,  kTitle,     {52, 23, 56, 8}, "柱\t小　梁", {0, 144}},
    {Centred,  kTitle,     {52, 53, 56, 8}, "梁\t梁\t梁", {0, 36}},
    {Centred,  kTitle,     {52, 64, 56, 8}, "（最上階）\t（一般階）\t（基礎階）", {0, 36}},
    {CheckBox, {201, 208}, {124, 14, 150, 12},
     "最上階の定着プレートを拾う。\t基礎階の定着プレートを拾う。\t上端筋の定着プレートを拾う。\t下端筋の定着プレートを拾う。\t"
     "上端筋の定着プレートを拾う。\t下端筋の定着プレートを拾う。\t上端筋の定着プレートを拾う。\t下端筋の定着プレートを拾う。", {0, 14}, 2, {0, 36}},
    {CheckBox, 209,        {124, 165, 150, 12}, "小梁の定着プレートを拾う。"},
    {Button,   kF10,       {84, 195, 74, 14}, "[F10] 確定"},
    {Button,   kEscape,    {172, 195, 74, 14}, "[ESC] 取消し"},
    {Label,    kHintLine,  {6, 216, 318, 9}},
};
const Tint kTints[] = {{kTitle, kYellow, kDarkBlue}, {kRow, kBlue, kLightYellow}, {kBoxes, kBlue, kLightYellow}, {kHintLine, kMagenta}};
const Layout IDD_DIALOG_25 = {"定着プレートの仕様", 330, 229, kControls, kTints, kLightGrey};

const Rules kRules = {
    .fields = {},
    .moves = {
        {kEnter, kBoxes, kStay},
        {kUp,   kBoxes, By(-1)},       {kUp,   kF10, kBoxes.last}, {kUp, kEscape, kF10},
        {kDown, kBoxes, By(+1), kF10}, {kDown, kF10, kEscape},
    },
    .report = {UM_BAR_GENERAL_CHILD_DONE, kF3},
    .restingHint = "※　定着プレートを拾う場合にはチェックを入れる。",
};
// clang-format on

class Ksn_25 : public SettingsDialog {
 public:
  Ksn_25(Dialog& owner, Session& session) : SettingsDialog(owner, session, IDD_DIALOG_25, kRules, IDA_ACCEL_2) {}

 private:
  void ShowSpec() override {
    TickBits(*this, kOfColumns, session_.spec.columnPlates);
    TickBits(*this, kOfBeams, session_.spec.beamPlates);
  }
  bool StoreSpec() override {
    session_.spec.columnPlates = TickedBits(*this, kOfColumns);
    session_.spec.beamPlates = TickedBits(*this, kOfBeams);
    return true;
  }
};

}  // namespace

std::unique_ptr<Dialog> PlatesDialog(Dialog& owner, Session& session) { return std::make_unique<Ksn_25>(owner, session); }

}  // namespace specedit

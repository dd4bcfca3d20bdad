#include "tallyprint/tally_dialog.h"

using namespace ui;

namespace {

enum : int { kOk = 1, kCancel, kWhole = 101, kPerStorey, kTogether = 111, kApart };
const Control kControls[] = {
    // clang-format off
    {Frame,  10,                   {10, 6, 285, 42}, "《 部材別集計表の集計方法 》"},
    {Radio,  {kWhole, kPerStorey}, {24, 18, 260, 11}, "通常の集計を行う\t階別に分けて集計する", {0, 13}},
    {Frame,  10,                   {10, 52, 285, 42}, "《 大集計表の出力方法 》"},
    {Radio,  {kTogether, kApart},  {24, 64, 260, 11}, "ｺﾝｸﾘｰﾄ・型枠・鉄筋を１まとめで出力する\tｺﾝｸﾘｰﾄ・型枠と鉄筋を分けて出力する", {0, 13}},
    {Button, {kOk, kCancel},       {92, 102, 56, 14}, "OK\tCANCEL", {66, 0}},
    // clang-format on
};
const Tint kTints[] = {{10, {0, 0, 191}}};
const Layout kLayout = {"部材別集計方法の指定", 305, 122, kControls, kTints, {236, 236, 236}, 12, platform::Face::Gothic};

}  // namespace

TForm2::TForm2(Dialog& main, Session& session) : Dialog(&main, kLayout, {}), session_(session) {}

void TForm2::EvInitDialog() {
  const int members = session_.TallyPerStorey() ? kPerStorey : kWhole;
  Tick(members);
  Tick(session_.ConcreteApart() ? kApart : kTogether);
  Focus(members);
}

void TForm2::Command(int id) {
  if (id == kCancel) return Close();
  if (id != kOk) return;
  I32& options = session_.options.word[TakeoffOptions::TallyOptions];
  const int before = options;
  options = Ticked(kPerStorey) + 2 * Ticked(kApart);
  requested_ = StoreOptions({Handle(), true}, session_);
  if (requested_)
    Close();
  else
    options = before;
}

#include "tallyprint/spreadsheet_dialog.h"

#include "tallyprint/data/tally_csv.h"

using namespace ui;

namespace {

constexpr int kCancel = 2, kWithLoss = 101, kWrite = 110, kState = 900;
const Control kControls[] = {
    // clang-format off
    {CheckBox, kWithLoss, {14, 12, 130, 11}, "ロス率を掛けて出力"},
    {Button,   kWrite,    {14, 34, 64, 14}, "[F10] 確 認"},
    {Button,   kCancel,   {86, 34, 64, 14}, "[ESC] ｷｬﾝｾﾙ"},
    {Label,    kState,    {14, 58, 136, 8}},
    // clang-format on
};
const Tint kTints[] = {{kState, {223, 0, 0}}};
const KeyCommand kKeys[] = {{platform::F10, kWrite}};
const Layout kLayout = {"集計データ出力(EXCEL)", 164, 74, kControls, kTints, {236, 236, 236}, 12, platform::Face::Gothic};

}  // namespace

TForm4::TForm4(Dialog& main, const Session& session) : Dialog(&main, kLayout, kKeys), session_(session) {}

bool TForm4::EvKey(int key) {
  if (key == platform::Enter) FocusNext();
  return key == platform::Enter;
}

void TForm4::Command(int id) {
  if (id == kCancel) return Close();
  if (id != kWrite || !Enabled(kWrite)) return;
  SetText(kState, "集計データ処理中・・・");
  Enable(kWithLoss, false);
  Enable(kWrite, false);
  StartTimer(1, 50);  // when the text is seen
}

void TForm4::EvTimer(int) {
  if (WriteTallyCsv({Handle(), true}, session_, Ticked(kWithLoss) != 0)) {
    if (ExporterInstalled())
      StartSpreadsheetExporter();
    else
      platform::Box(Handle(), "”QarvoToExcel”をインストールして下さい。", "注意！", platform::Icon::Information);
  }
  Close();
}

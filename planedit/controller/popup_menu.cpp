#include "planedit/controller/popup_menu.h"

namespace plan {
namespace {

struct MenuRow {
  const char* text;
  InputMode mode;  // that it switches on and off; of a command: that must be on
  void (*command)(Controller&) = nullptr;
  bool (*ready)(const PlanState&) = nullptr;  // what else it needs
};

const MenuRow kLines[] = {
    {"機械式継手入力", InputMode::MechanicalJoints},
    {"機械式継手初期設定", InputMode::MechanicalJoints, [](Controller& editor) { editor.Open(Waiting::JointDefaults); }},
    {"継手（圧接）入力", InputMode::WeldedSplices},
    {"ﾄｯﾌﾟ筋主長入力", InputMode::TopBars},
    {"腹筋定着長入力", InputMode::WebBars},
    {"柱頭部籠筋入力", InputMode::CageBars},
    {"ふかし・雑入力", InputMode::Buildout},
    {"雑コピー", InputMode::Buildout, [](Controller& editor) { editor.Press(kCopyKey); },
     [](const PlanState& state) { return state.miscCopySource != 0; }},
    {"範囲コピー", InputMode::WallPaste, nullptr, [](const PlanState& state) { return !state.copiedWalls.walls.empty(); }},
    {"壁の連続セット", InputMode::WallRun},
};

bool Enabled(const MenuRow& line, const PlanState& state) {
  const ItemRow* mode = RowOf(line.mode);
  const bool offered = line.command ? state.inputMode == line.mode : mode && (mode->kinds & MaskOf(state.currentKind));
  return offered && (!line.ready || line.ready(state));
}

}  // namespace

std::vector<platform::MenuLine> PopupLines(const PlanState& state) {
  std::vector<platform::MenuLine> lines;
  for (const MenuRow& line : kLines) lines.push_back({line.text, Enabled(line, state), !line.command && state.inputMode == line.mode});
  return lines;
}

void ChoosePopupLine(Controller& editor, int number) {
  editor.Rest();
  if (number < 0 || !Enabled(kLines[number], editor.state)) return;
  const MenuRow& line = kLines[number];
  if (line.command) return line.command(editor);
  editor.SwitchInput(editor.state.inputMode == line.mode ? InputMode::None : line.mode);
}

const char* NameOf(InputMode mode) {
  const MenuRow* line = std::ranges::find(kLines, mode, &MenuRow::mode);
  return line == std::end(kLines) ? "" : line->text;
}

}  // namespace plan

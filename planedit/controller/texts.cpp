#include "planedit/controller/texts.h"

#include "common/core/number.h"
#include "planedit/controller/controller.h"
#include "planedit/controller/popup_menu.h"

namespace plan {
namespace {

constexpr const char* kKinds[] = {"", "柱", "梁", "スラブ", "独立基礎", "連続基礎", "壁"};

std::string KindText(const PlanState& state) {
  if (state.pickMode != PickMode::Region) return NameOf(state.currentKind);
  std::string kinds;
  for (const MemberKind kind : kMemberKinds) {
    if (state.operationKinds & MaskOf(kind)) kinds += (kinds.empty() ? "" : "・") + std::string(NameOf(kind));
  }
  return kinds;
}

}  // namespace

const char* NameOf(MemberKind kind) { return kKinds[static_cast<int>(kind)]; }

int CountOf(const StoreyTables& storey, MemberKind kind) {
  const auto count = [](const auto& members) {
    return static_cast<int>(std::ranges::count_if(members.Used(), [](const auto& member) { return SectionWord(member) != 0; }));
  };
  switch (kind) {
    case MemberKind::Column: return count(storey.columns);
    case MemberKind::Beam: return count(storey.beams);
    case MemberKind::Slab: return count(storey.slabs);
    case MemberKind::IsolatedFooting: return count(storey.isolatedFootings);
    case MemberKind::ContinuousFooting: return count(storey.continuousFootings);
    case MemberKind::Wall: return count(storey.walls);
    case MemberKind::None: break;
  }
  return 0;
}

std::string StatusText(const Project& project) {
  const PlanState& state = project.state;
  std::string text = Format("【 %s 】", NameOf(project, state.currentStorey).c_str());
  if (state.mode == Item::Menu) return text;
  text += Format(" %s", state.inputMode == InputMode::None ? NameOf(state.mode) : NameOf(state.inputMode));
  if (state.mode == Item::Dimensions) return text + (state.measuresArc ? "  円弧" : "  直線");
  if (state.mode == Item::AuxiliaryLines) return text + (state.UsesWallLines() ? "  壁用" : "  壁以外用");
  if (state.pickMode == PickMode::None) return text;
  const bool footings = (MaskOf(state.currentKind) & kFootings) != 0;
  return text + Format("  %s・%s  %s %d  部材数 %d", KindText(state).c_str(), WayOf(state.pickMode).name, footings ? "深さ" : "ﾚﾍﾞﾙ",
                       footings ? state.currentFootingDepth : state.currentLevel, CountOf(state.now, state.currentKind));
}

std::string GuideText(const PlanState& state, Prompt prompt) {
  constexpr const char* kPoints[] = {"位置", "位置", "２点", "３点", "４点"};
  switch (prompt) {
    case Prompt::Menu: return "※ 処理を選んで下さい。";
    case Prompt::Calculating: return "※ 計算中です。しばらくお待ち下さい。";
    case Prompt::AuxiliaryLines: return "※ Ｆ１、Ｆ２で補助線を引きます。線の上でＥｎｔｅｒを押すと消えます。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::Region: return "※ 範囲を２点で指定して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::Member: return "※ 部材の位置でＥｎｔｅｒを押して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::Formwork:
      return Format("※ 部材の%sでＥｎｔｅｒを押して下さい。 【C】前回と同じ 【Ctrl+Enter】一括指定 【ESC】ｷｬﾝｾﾙ",
                    kPoints[WayOf(state.pickMode).points]);
    case Prompt::FormworkLine: return "※ 面に沿ってＥｎｔｅｒで線を引きます（芯の上は進む向きの左面）。 【F12】一括指定 【ESC】ｷｬﾝｾﾙ";
    case Prompt::Dimensions: return "※ 測る２点を指定して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::Printing: return "※ 伏図を印刷中です。 【ESC】待たずに戻る";
    case Prompt::Place: return "※ 位置でＥｎｔｅｒを押して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::LevelDifference: return "※ レベル差を入力して下さい。";
    case Prompt::FootingDepth: return "※ 基礎深さを入力して下さい。";
    case Prompt::Haunch: return "※ ハンチ部分の長さを入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::Eccentricity: return "※ 基礎の偏心を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::NewSection: return "※ 断面Ｎｏ．を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::ColumnHeight: return "※ 柱の高さを入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::EndCorrection: return "※ 端部の補正値を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case Prompt::ExistingSection: return "※ 断面Ｎｏ．を入力して下さい。（ ０ は削除 ） 【ESC】ｷｬﾝｾﾙ";
    case Prompt::FormworkNumber: return "※ 型枠Ｎｏ．を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
  }
  return "";
}

const char* KeyHint(Item item, Waiting waiting) {
  if (waiting == Waiting::MemberSet) return "Shift+F1 反対側へ";
  if (waiting != Waiting::Nothing && waiting != Waiting::Pause) return "";
  if (item == Item::Menu) return "+ - 拡大縮小  Alt+F4 終了";
  return item == Item::MemberSet ? "数字+矢印 mm移動  + - 拡大縮小  Shift+F10 ﾒﾆｭｰ" : "数字+矢印 mm移動  + - 拡大縮小";
}

KeyTexts KeyTextsOf(const ItemRow& row, const Controller* editor) {
  if (row.item == Item::Menu) return ItemNames(false);
  const auto works = [&](int key) { return !editor || editor->Takes(key); };
  KeyTexts texts{row.picks == Picks::Ways && works(kF1) ? "指定方法" : row.f1, row.levels && works(kF2) ? "レベル" : row.f2};
  for (int kind = 0; kind < std::ssize(kMemberKinds); ++kind) {
    if ((KindsOf(row.item) & MaskOf(kMemberKinds[kind])) && works(kF4 + kind))
      texts[static_cast<std::size_t>(kF4 - kF1 + kind)] = NameOf(kMemberKinds[kind]);
  }
  return texts;
}

KeyTexts ItemNames(bool shift) {
  KeyTexts texts;
  for (std::size_t key = 0; key < texts.size(); ++key) texts[key] = NameOf(ItemOfKey(static_cast<int>(key), shift));
  return texts;
}

}  // namespace plan

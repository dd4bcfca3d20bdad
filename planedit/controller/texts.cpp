#include "planedit/controller/texts.h"

#include "common/core/number.h"
#include "planedit/controller/items.h"

namespace plan {
namespace {

constexpr const char* kKinds[] = {"", "柱", "梁", "スラブ", "独立基礎", "連続基礎", "壁"};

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

std::string KindText(const PlanState& state) {
  if (state.pickMode != kRegion) return kKinds[static_cast<int>(state.currentKind)];
  std::string kinds;
  for (int kind = 1; kind <= 6; ++kind) {
    if (state.operationKinds & MaskOf(static_cast<MemberKind>(kind))) kinds += (kinds.empty() ? "" : "・") + std::string(kKinds[kind]);
  }
  return kinds;
}

}  // namespace

const char* NameOfKind(int kind) { return kKinds[kind]; }

std::string StatusText(const Project& project) {
  const PlanState& state = project.state;
  std::string text = Format("【 %s 】", NameOf(project, state.currentStorey).c_str());
  if (state.mode == kMenu) return text;
  text += Format(" %s", NameOfItem(state.mode));
  if (state.pickMode == 0) return text;
  const bool footings = state.currentKind == MemberKind::IsolatedFooting || state.currentKind == MemberKind::ContinuousFooting;
  return text + Format("  %s・%s  %s %d  %d", KindText(state).c_str(), WayOf(state.pickMode).name, footings ? "深さ" : "ﾚﾍﾞﾙ",
                       footings ? state.currentFootingDepth : state.currentLevel, CountOf(state.now, state.currentKind));
}

const char* GuideText(int prompt) {
  switch (prompt) {
    case 0: return "※ 処理を選んで下さい。";
    case 1: return "※ 計算中です。しばらくお待ち下さい。";
    case 3: return "※ Ｆ１、Ｆ２で補助線を引きます。線の上でＥｎｔｅｒを押すと消えます。 【ESC】ｷｬﾝｾﾙ";
    case 5:
    case 7:
    case 8: return "※ 範囲を２点で指定して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 6:
    case 11:
    case 12:
    case 16: return "※ 部材の位置でＥｎｔｅｒを押して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 20: return "※ 位置でＥｎｔｅｒを押して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 70: return "※ レベル差を入力して下さい。";
    case 80: return "※ 基礎深さを入力して下さい。";
    case 110: return "※ ハンチ部分の長さを入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 120: return "※ 基礎の偏心を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 701:
    case 702:
    case 703:
    case 704:
    case 705: return "※ 断面Ｎｏ．を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 706: return "※ 柱の高さを入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 707: return "※ 端部の補正値を入力して下さい。 【ESC】ｷｬﾝｾﾙ";
    case 711:
    case 712:
    case 713:
    case 714:
    case 715: return "※ 断面Ｎｏ．を入力して下さい。（ ０ は削除 ） 【ESC】ｷｬﾝｾﾙ";
    default: return "";
  }
}

KeyTexts KeyTextsOf(int item) {
  KeyTexts texts;
  if (item == kMenu) {
    for (int key = 0; key < 9; ++key) texts[static_cast<std::size_t>(key)] = NameOfItem(key + 1);
    return texts;
  }
  if (item == kAuxiliaryLines) return {"縦の補助線", "横の補助線"};
  if (item == kMemberSet) texts[0] = "指定方法";
  if (item != kColumnHeight) texts[1] = "レベル";
  for (int kind = 1; kind <= 6; ++kind) {
    if (KindsOf(item) & MaskOf(static_cast<MemberKind>(kind))) texts[static_cast<std::size_t>(kind) + 2] = kKinds[kind];
  }
  return texts;
}

KeyTexts ShiftKeyTexts() {
  KeyTexts texts;
  for (int key = 0; key < 9; ++key) texts[static_cast<std::size_t>(key)] = NameOfItem(key + 11);
  return texts;
}

}  // namespace plan

#include "planprint/sheets.h"

#include <cmath>

#include "common/core/number.h"
#include "plan/drawing/elevation.h"
#include "plan/drawing/plan_drawing.h"

namespace planprint {
namespace {

using plan::MemberKind, plan::PrintChoice;

constexpr double kMargin = 0.05, kPlanWidth = 0.87, kElevationWidth = 0.8;  // of the paper's width

int DotsPerMm(Paper paper) { return static_cast<int>(std::lround(1.0 * paper.width / std::max(paper.widthInMm, 1))); }
int Margin(Paper paper) { return static_cast<int>(kMargin * paper.width); }  // left and top

// In the top margin. On narrow paper a long title is set narrower.
void WriteTitle(platform::Canvas& canvas, Paper paper, int left, int cell, bool bold, const std::string& title) {
  const int width = std::min(cell, (paper.width - left) / static_cast<int>(title.size()));
  canvas.SetTextColour({});
  canvas.SetTextGround({});
  canvas.SetFont({platform::Face::Gothic, 2 * cell, width, bold});
  canvas.Text({left, Margin(paper) - 3 * cell}, title);
}

// A framing plan shows the floor above its storey, and is named after that unless the estimator goes by the storeys' names
std::string_view FloorName(const Order& order) {
  const KeyPlan& building = order.state.keyPlan;
  const int storey = order.state.currentStorey;
  if (order.user.storeysByName != 0) return building.storeyName[storey].view();
  return storey < Storeys(building) ? building.storeyName[storey + 1].view() : "Ｒ階";
}

std::string Subject(const Order& order) {
  if (order.state.previousMode == plan::Item::Formwork) {
    switch (order.state.currentKind) {
      case MemberKind::Column: return " （　柱　・型枠）";
      case MemberKind::Beam: return " （　梁　・型枠）";
      case MemberKind::Slab: return " （スラブ・型枠）";
      default: return " （　壁　・型枠）";
    }
  }
  if (order.choice.mode != PrintChoice::DetailNumbers) return {};
  constexpr const char* kKinds[] = {" 柱 ・", " 梁 ・", " スラブ ・", " 独立基礎 ・", " 連続基礎 ・", " 壁 ・"};
  std::string subject = " （";
  for (std::size_t kind = 0; kind < std::size(kKinds); ++kind) subject += order.choice.kinds[kind] ? kKinds[kind] : "";
  return subject + " 明細表躯体Ｎｏ．）";
}

std::string PlanTitle(const Order& order) {
  const std::string floor(FloorName(order)), building(order.state.keyPlan.buildingName.view());
  return Format("【　%s  伏図%s　※ 工事名：%s　】 Level: %4d mm", floor.c_str(), Subject(order).c_str(), building.c_str(),
                order.state.currentLevel);
}

std::string Footnote(const plan::PlanState& state) {
  if (state.display.names & plan::kConcreteNames) {
    const std::string concrete(ConcreteName(state.keyPlan, state.keyPlan.concrete[state.currentStorey]));
    return Format("【 階別コンクリート強度＝ %s 】", concrete.c_str());
  }
  if (state.display.slits == 1) return "【 構造スリットの表示 】";
  return state.display.joints != 0 ? "【 梁 継ぎ手（圧接）か所指定 】" : "";
}

}  // namespace

void DrawPlanSheet(const Order& order, Paper paper, platform::Canvas& canvas) {
  const int margin = Margin(paper), cell = DotsPerMm(paper) + 3;
  constexpr int kFootnote = 2;  // cells, below the names of the grid
  using plan::SheetMetrics;
  const int room = paper.height - margin - (SheetMetrics::kMoreBelow + SheetMetrics::kGridNames + kFootnote) * cell;
  const double scale = std::min(kPlanWidth * paper.width / order.planWidth, 1.0 * room / order.planHeight);
  const SheetMetrics metrics{order.planWidth, order.planHeight, scale, margin, margin, cell};
  WriteTitle(canvas, paper, 2 * margin, metrics.BoldCell(), true, PlanTitle(order));
  const auto formulas = [&](MemberKind kind, int sequence) {
    const auto member = order.formulas.Of(kind).find(sequence);
    return member == order.formulas.Of(kind).end() ? std::vector<std::string>() : member->second.texts;
  };
  plan::PlanDrawing(canvas, order.state, metrics, order.choice, formulas).Draw();

  const std::string footnote = Footnote(order.state);
  if (footnote.empty()) return;
  canvas.SetTextColour({});
  canvas.SetTextGround({});
  canvas.SetFont({platform::Face::Gothic, 2 * cell, cell});
  canvas.Text({2 * margin, metrics.FootOnPaper() + SheetMetrics::kGridNames * cell}, footnote);
}

void DrawElevationSheet(const Order& order, Paper paper, platform::Canvas& canvas) {
  const plan::PlanState& state = order.state;
  const int margin = Margin(paper), cell = DotsPerMm(paper) + 1, storey = state.currentStorey;
  if (order.hasElevation) {
    const double scale = kElevationWidth * paper.width / (order.elevationScaleX * plan::ElevationDrawing::kWidth);
    canvas.SetScale(order.elevationScaleX, order.elevationScaleY);
    plan::ElevationDrawing(canvas, state, {scale, margin, cell}).Draw();
    canvas.SetScale(1, 1);
  }
  const std::string name(state.keyPlan.storeyName[storey].view());
  const plan::Mm height = plan::ToMm(storey == 0 ? state.keyPlan.foundationDepth[0] : state.keyPlan.height[storey - 1]);
  WriteTitle(canvas, paper, margin, cell + 2, false, Format("%10s  立面図  階高さ＝ %d mm", name.c_str(), height));
}

}  // namespace planprint

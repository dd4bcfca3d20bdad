// Two basements, twelve storeys and a penthouse on 5 x 4 spans
#pragma once
#include "common/core/number.h"
#include "common/records/key_plan.h"

inline KeyPlan Building() {
  KeyPlan plan{};
  plan.buildingName.set("中央二丁目計画新築工事");
  plan.proofText.set("第１回");
  plan.basements = 2, plan.aboveGround = 12, plan.penthouses = 1, plan.foundationLayers = 1;
  const char* const concrete[] = {"Fc18", "Fc21", "Fc24", "Fc27", "Fc30"};
  const char* const formwork[] = {"基礎型枠", "普通型枠", "打放型枠Ａ", "打放型枠Ｂ", "捨型枠", "打放型枠Ｃ", "円形型枠"};
  for (int i = 0; i < 5; ++i) plan.concreteName[i].set(concrete[i]);
  for (int i = 0; i < 7; ++i) plan.formworkName[i].set(formwork[i]);
  plan.storeyName[0].set("基礎");
  plan.concrete[0] = 3;
  for (int storey = 1; storey <= 15; ++storey) {
    plan.storeyName[storey].set(storey <= 2    ? Format("地下%d階", 3 - storey)
                                : storey <= 14 ? Format("%d階", storey - 2)
                                               : "塔屋１階西側部");
    plan.height[storey - 1] = (storey <= 2 ? 4500 : storey == 3 ? 4200 : 3150) / 5;
    plan.concrete[storey] = storey <= 5 ? 5 : storey <= 10 ? 4 : 3;
  }
  plan.foundationDepth[0] = 1800 / 5;
  plan.foundationDepth[1] = 2500 / 5;
  const auto lay = [](GridAxis& axis, int spans, const char* letter) {
    axis.spans = spans;
    for (int i = 0; i <= spans; ++i) {
      axis.name[i].set(letter + Format("%d", i + 1));
      axis.line[i] = i * 7200 / 5;
    }
  };
  lay(plan.x, 5, "X");
  lay(plan.y, 4, "Y");
  plan.columnThickening = 50;
  plan.proofDate = 80304;
  return plan;
}

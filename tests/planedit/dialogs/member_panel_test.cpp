#include "planedit/dialogs/member_panel.h"

#include "tests/planedit/dialogs/desk.h"

using namespace platform;
using plan::MemberKind, plan::PlacementState;

namespace {

class MemberPanel : public Desk {
 protected:
  Cad_7& OpenAt(MemberKind kind, int pickMode, std::initializer_list<plan::Point> points) {
    state.currentKind = kind;
    state.pickMode = pickMode;
    state.picked.count = static_cast<int>(points.size());
    std::ranges::copy(points, state.picked.at.begin());
    return Open<Cad_7>();
  }
  const PlacementState& placement = state.placement;
};

TEST_F(MemberPanel, ANewColumnTakesTwoMoreEnters) {
  Cad_7& panel = OpenAt(MemberKind::Column, 11, {{0, 0}});
  EXPECT_EQ(panel.Text(201), "  0.0");
  EXPECT_EQ(prompt, 701);
  Keys("1\n\n\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.section, 1);
}

}  // namespace

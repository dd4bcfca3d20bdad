#include "planedit/window/panels.h"

#include "common/core/number.h"
#include "planedit/controller/controller.h"

using namespace ui;

namespace {

constexpr int kKeys = 11, kShiftKeys = 21, kShiftLabel = 31;                                // nine labels each
constexpr int kLine = 22, kMargin = 6, kFirstKey = 72, kHintWidth = 400, kCopyWidth = 104;  // pixels
constexpr Colour kBlack = {}, kWhite = {255, 255, 255}, kGround = {208, 208, 208}, kNavy = {0, 0, 128}, kRed = {192, 0, 0};

const Control kStatusControls[] = {{Label, 1, {0, 0, 10, 8}}, {Button, 3, {0, 0, 10, 8}, "コピー [C]"}};
const Tint kStatusTints[] = {{1, kWhite}};
const Layout kStatusLayout = {"", 10, 10, kStatusControls, kStatusTints, kNavy, 12, platform::Face::Gothic};

const Control kMenuControls[] = {{Label, {1, 2}, {0, 0, 10, 8}},
                                 {Label, kShiftLabel, {0, 0, 10, 8}, "Shift +"},
                                 {Label, {kKeys, kKeys + 8}, {0, 0, 10, 8}},
                                 {Label, {kShiftKeys, kShiftKeys + 8}, {0, 0, 10, 8}}};
const Tint kMenuTints[] = {{1, kRed}, {2, kNavy}, {{kKeys, kShiftLabel}, kBlack}};
const Layout kKeyLayout = {"", 10, 10, kMenuControls, kMenuTints, kGround, 12, platform::Face::Gothic};

}  // namespace

Cad_2::Cad_2(Dialog& plan) : Dialog(&plan, kStatusLayout, {}, platform::Shape::Panel) { OfferCopy(false); }

void Cad_2::Arrange(int width) {
  SetPlace(0, {0, 0, width, kHeight});
  SetPlace(kText, {kMargin, 4, width, kHeight});
  SetPlace(kCopy, {width - kMargin - kCopyWidth, 1, width - kMargin, kHeight - 1});
}

void Cad_2::Command(int id) {
  Owner().Focus(0);  // the plan keeps the keyboard
  if (id == kCopy) Owner().Key(plan::kCopyKey);
}

Cad_3::Cad_3(Dialog& plan) : Dialog(&plan, kKeyLayout, {}, platform::Shape::Panel) {}

void Cad_3::Arrange(int width, int top) {
  SetPlace(0, {0, top, width, top + kHeight});
  SetPlace(kText, {kMargin, 3, width - kHintWidth, 3 + kLine});
  SetPlace(kHint, {width - kHintWidth, 3, width, 3 + kLine});
  SetPlace(kShiftLabel, {kMargin, 3 + 2 * kLine, kFirstKey, 3 + 3 * kLine});
  for (int key = 0; key < 9; ++key) {
    const int left = kFirstKey + key * (width - kFirstKey) / 9, right = kFirstKey + (key + 1) * (width - kFirstKey) / 9 - kMargin;
    SetPlace(kKeys + key, {left, 3 + kLine, right, 3 + 2 * kLine});
    SetPlace(kShiftKeys + key, {left, 3 + 2 * kLine, right, 3 + 3 * kLine});
  }
}

void Cad_3::ShowKeys(const plan::ItemRow& row, plan::Item marked) {
  const plan::KeyTexts keys = plan::KeyTextsOf(row), shiftKeys = plan::ItemNames(true);
  for (int key = 0; key < 9; ++key) {
    const auto text = [key](const plan::KeyTexts& texts) {
      const std::string& what = texts[static_cast<std::size_t>(key)];
      return what.empty() ? what : Format("F%d %s", key + 1, what.c_str());
    };
    SetText(kKeys + key, text(keys));
    SetText(kShiftKeys + key, text(shiftKeys));
    const auto mark = [&](int label, bool on) { SetTint(on ? Tint{label, kWhite, kNavy} : Tint{label, kBlack, kGround}); };
    mark(kKeys + key, row.item == plan::Item::Menu && marked == plan::ItemOfKey(key, false));
    mark(kShiftKeys + key, marked == plan::ItemOfKey(key, true));
  }
}

#include "planedit/window/panels.h"

#include <algorithm>

#include "common/core/number.h"
#include "planedit/controller/controller.h"

using namespace ui;

namespace {

constexpr int kKeys = 11, kShiftKeys = 21, kShiftLabel = 31;                         // nine labels each
constexpr int kCell = 8, kLine = 22, kMargin = 6, kFirstKey = 68, kCopyWidth = 104;  // pixels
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

std::string KeyLabel(const plan::KeyTexts& texts, int key) {
  const std::string& what = texts[static_cast<std::size_t>(key)];
  return what.empty() ? what : Format("F%d %s", key + 1, what.c_str());
}

int WidthOf(std::string_view text) { return kCell * static_cast<int>(text.size()); }

int ColumnWidth(int key) {  // of the longest text that the key has in any item, so that the columns stand still
  int width = WidthOf(KeyLabel(plan::ItemNames(true), key));
  for (const plan::ItemRow* row : plan::ItemRows()) width = std::max(width, WidthOf(KeyLabel(plan::KeyTextsOf(*row), key)));
  return width;
}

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
  SetPlace(kText, {kMargin, 3, width, 3 + kLine});
  ShowHint(Text(kHint));
  SetPlace(kShiftLabel, {kMargin, 3 + 2 * kLine, kFirstKey, 3 + 3 * kLine});
  int spare = width - kFirstKey;
  for (int key = 0; key < 9; ++key) spare -= ColumnWidth(key);
  const int gap = spare / 9;
  for (int key = 0, left = kFirstKey; key < 9; ++key) {
    const int next = left + ColumnWidth(key) + gap, right = next - std::clamp(gap, 0, kMargin);
    SetPlace(kKeys + key, {left, 3 + kLine, right, 3 + 2 * kLine});
    SetPlace(kShiftKeys + key, {left, 3 + 2 * kLine, right, 3 + 3 * kLine});
    left = next;
  }
}

void Cad_3::ShowHint(std::string_view text) {  // at the right edge: the guide line has the rest
  const int right = Place().right - kMargin;
  SetPlace(kHint, {right - WidthOf(text), 3, right, 3 + kLine});
  SetText(kHint, text);
}

void Cad_3::ShowKeys(const plan::Controller& editor) {
  const plan::KeyTexts keys = plan::KeyTextsOf(editor.Row(), &editor), shiftKeys = plan::ItemNames(true);
  const plan::Item marked = editor.Marked();
  for (int key = 0; key < 9; ++key) {
    SetText(kKeys + key, KeyLabel(keys, key));
    SetText(kShiftKeys + key, KeyLabel(shiftKeys, key));
    const auto mark = [&](int label, bool on) { SetTint(on ? Tint{label, kWhite, kNavy} : Tint{label, kBlack, kGround}); };
    mark(kKeys + key, editor.Row().item == plan::Item::Menu && marked == plan::ItemOfKey(key, false));
    mark(kShiftKeys + key, marked == plan::ItemOfKey(key, true));
  }
}

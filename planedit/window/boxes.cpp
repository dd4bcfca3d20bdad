#include "planedit/window/boxes.h"

using namespace ui;

namespace {

constexpr int kList = 300, kFirstWay = 101, kFirstMark = 201, kOk = 110, kCancel = 2, kText = 100;
constexpr int kUp = 115, kDown = 116, kEnterKey = 111, kEscapeKey = 112;
constexpr Colour kBlack = {}, kWhite = {255, 255, 255}, kLightGrey = {192, 192, 192}, kNavy = {0, 0, 128};

const KeyCommand kKeys[] = {
    {platform::Up, kUp}, {platform::Down, kDown}, {platform::Enter, kEnterKey}, {platform::F10, kOk}, {platform::Escape, kEscapeKey}};

const Control kListControls[] = {{List, kList, {4, 4, 92, 132}}};
const Tint kListTints[] = {{kList, kBlack, kWhite}};
const Layout kListLayout = {"階の選択", 100, 140, kListControls, kListTints, kLightGrey, 12, platform::Face::Gothic};

const Control kProgressControls[] = {{Centred, kText, {4, 10, 132, 9}}};
const Tint kProgressTints[] = {{kText, kNavy}};
const Layout kProgress = {"伏図再計算", 140, 28, kProgressControls, kProgressTints, kLightGrey, 12, platform::Face::Gothic};

constexpr int kRow = 12, kColumn = 126, kRows = 22;  // dialog units, and lines in a column

}  // namespace

// ---- storeys ------------------------------------------------------------------------------------------------------

StoreyList::StoreyList(Dialog& plan, std::vector<std::string> storeys, int current, Answer answer)
    : Dialog(&plan, kListLayout, kKeys), answer_(std::move(answer)) {
  Fill(kList, std::move(storeys));
  Select(kList, current);
  Focus(kList);
}

void StoreyList::EvCommand(int key) {
  if (key == kUp || key == kDown) return StepInList(kList, key == kUp ? -1 : 1);
  if (key != kEscapeKey) line_ = Selected(kList);
  Close();
}

void StoreyList::EvDoubleClick(int) { EvCommand(kEnterKey); }

// ---- options ------------------------------------------------------------------------------------------------------

OptionLayout::OptionLayout(BoxOptions chosen) : options(std::move(chosen)) {
  int count = static_cast<int>(options.ways.size());
  for (const BoxOptions::Mark& mark : options.marks) count += mark.heading ? 2 : 1;
  const int columns = (count + kRows - 1) / kRows, lines = std::min(count, kRows), top = options.heading.empty() ? 6 : 20;
  const int width = std::max(columns * kColumn + 8, 154), bottom = top + lines * kRow + (options.question.empty() ? 0 : 14);
  if (!options.heading.empty()) controls.push_back({Label, kText, {6, 6, width - 8, 9}, options.heading.c_str()});
  int place = 0;
  const auto next = [&] {
    const Box at{8 + place / kRows * kColumn, top + place % kRows * kRow, kColumn - 6, 10};
    ++place;
    return at;
  };
  if (!options.ways.empty()) {
    for (const std::string& way : options.ways) ways += (ways.empty() ? "" : "\t") + way;
    controls.push_back({Radio, {kFirstWay, kFirstWay + static_cast<int>(options.ways.size()) - 1}, next(), ways.c_str(), {0, kRow}});
    place = static_cast<int>(options.ways.size());
  }
  int id = kFirstMark;
  for (const BoxOptions::Mark& mark : options.marks) {
    if (mark.heading) controls.push_back({Label, kText, next(), mark.heading});
    controls.push_back({CheckBox, id++, next(), mark.text.c_str()});
  }
  if (!options.question.empty()) controls.push_back({Label, kText, {6, bottom - 11, width - 8, 9}, options.question.c_str()});
  controls.push_back({Button, kOk, {width / 2 - 54, bottom + 4, 50, 13}, "[F10] OK"});
  controls.push_back({Button, kCancel, {width / 2 + 4, bottom + 4, 50, 13}, "[ESC] ｷｬﾝｾﾙ"});
  layout = {options.caption.c_str(), width, bottom + 22, controls, {}, kLightGrey, 12, platform::Face::Gothic};
}

OptionBox::OptionBox(Dialog& plan, BoxOptions options, Answer answer)
    : OptionLayout(std::move(options)), Dialog(&plan, layout, kKeys), answer_(std::move(answer)) {
  if (!OptionLayout::options.ways.empty()) Tick(kFirstWay);
  int id = kFirstMark;
  for (const BoxOptions::Mark& mark : OptionLayout::options.marks) Tick(id++, mark.on);
}

void OptionBox::EvCommand(int key) {
  const int ways = static_cast<int>(options.ways.size()), marks = static_cast<int>(options.marks.size()), now = Focused();
  const auto idOf = [&](int place) { return place < ways ? kFirstWay + place : kFirstMark + place - ways; };
  const int place = now >= kFirstMark                            ? ways + now - kFirstMark
                    : now >= kFirstWay && now < kFirstWay + ways ? now - kFirstWay
                                                                 : ways + marks;
  switch (key) {
    case kUp:
    case kDown: {
      int to = place + (key == kUp ? -1 : 1);
      if (to < 0 || to >= ways + marks) return platform::Beep();
      if (to < ways && place >= ways) to = Chosen().way;  // coming back from the marks changes nothing
      if (to < ways) Tick(idOf(to));
      Focus(idOf(to));
      return;
    }
    case kEscapeKey: return Close();
    default: Command(now == kCancel && key == kEnterKey ? kCancel : kOk);
  }
}

OptionBox::Choice OptionBox::Chosen() const {
  Choice choice;
  while (choice.way < static_cast<int>(options.ways.size()) && !Ticked(kFirstWay + choice.way)) ++choice.way;
  for (std::size_t mark = 0; mark < options.marks.size(); ++mark) choice.marks.push_back(Ticked(kFirstMark + static_cast<int>(mark)) != 0);
  return choice;
}

void OptionBox::Command(int id) {
  if (id != kOk && id != kCancel) return;
  if (id == kOk) {
    const Choice chosen = Chosen();
    if (options.suffices && !options.suffices(chosen.marks)) return platform::Beep();
    const std::string question = options.atStake ? options.atStake(chosen.way, chosen.marks) : "";
    if (!question.empty() && !platform::Ask(Handle(), question, "確　認！", platform::Icon::Question, platform::OnEnter::No)) return;
    choice_ = chosen;
  }
  Close();
}

// ---- progress -----------------------------------------------------------------------------------------------------

Cad_31::Cad_31(Dialog& plan) : Dialog(&plan, kProgress, kKeys) {}

void Cad_31::ShowProgress(const std::string& text) { SetText(kText, text); }

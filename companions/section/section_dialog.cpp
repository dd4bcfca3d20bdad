#include "companions/section/section_dialog.h"

#include <algorithm>

#include "common/core/number.h"
#include "ui/messages.h"

using namespace ui;

namespace {

enum : int { kUp = 112, kDown, kPageUp, kPageDown, kEscape, kHome = 120 };
constexpr const char* kErrorCaption = "Error !";

const KeyCommand kKeys[] = {
    {platform::F1, kNew},       {platform::F10, kF10},       {platform::Enter, kEnter},       {platform::Up, kUp},
    {platform::Down, kDown},    {platform::PageUp, kPageUp}, {platform::PageDown, kPageDown}, {platform::Home, kHome},
    {platform::Escape, kEscape}};

bool IsCell(int id) { return id >= kCells && id < kFigure; }
int RowOf(int id) { return (id - kCells) / kColumns; }
std::string Trimmed(std::string text) {  // the rows below a heading begin with blanks
  while (text.starts_with("　")) text.erase(0, 2);
  return text;
}

}  // namespace

SectionDialog::SectionDialog(Dialog& frame, int sectionFile)
    : SectionLayout(FormOf(sectionFile), kSectionFiles[sectionFile].perStorey),
      FieldDialog(frame, layout, kKeys, rules),
      register_(sectionFile),
      form_(FormOf(sectionFile)) {}

const Cell* SectionDialog::CellAt(int id) const {
  return IsCell(id) ? &form_.rows[static_cast<std::size_t>(RowOf(id))].cells[(id - kCells) % kColumns] : nullptr;
}

void SectionDialog::ForEachCell(auto act) const {
  const int columns = form_.columns(now_);
  for (std::size_t i = 0; i < form_.rows.size(); ++i) {
    const Row& row = form_.rows[i];
    for (int c = 0; c < kColumns && row.applies(now_); ++c)
      if (row.cells[c].kind && c < columns) act(kCells + static_cast<int>(i) * kColumns + c, row, row.cells[c]);
  }
}

void SectionDialog::Arrange() {
  const int columns = form_.columns(now_), count = static_cast<int>(form_.rows.size());
  for (int row = 0, line = 0; row < count; ++row) {
    const Row& there = form_.rows[static_cast<std::size_t>(row)];
    const bool shown = there.applies(now_);
    const int down = shown ? top_ + line++ * step_ - Place(kLabels + row).top : 0;
    const auto put = [&](int id, bool on) {
      Show(id, on);
      const Rect place = Place(id);
      if (down) SetPlace(id, {place.left, place.top + down, place.right, place.bottom + down});
    };
    for (int c = 0; c < kColumns; ++c) {
      if (there.cells[c].kind) put(kCells + row * kColumns + c, shown && c < columns);
      if (there.heads[c]) put(kHeads + row * kColumns + c, shown);
    }
    put(kLabels + row, shown);
  }
}

// ---- the section in the form --------------------------------------------------------------------------------------

void SectionDialog::EvInitDialog() {
  if (!register_.Open(Handle())) {
    CloseProgram();
    return Close();
  }
  const KeyPlan& plan = register_.Plan();
  std::vector<std::string> groups = {"その他"}, storeys;
  for (int group = 1; group <= 30; ++group) groups.push_back(Format("%2d: ", group) + std::string(TallyName(plan, group)));
  for (int k = 0; k <= Storeys(plan); ++k) storeys.emplace_back(plan.storeyName[k].view());
  for (std::size_t i = 0; i < form_.rows.size(); ++i) {
    for (int c = 0; c < kColumns; ++c) {
      const Cell& cell = form_.rows[i].cells[c];
      std::vector<std::string> lines;
      for (const Choice& choice : cell.choices) lines.emplace_back(choice.text);
      if (cell.IsList()) Fill(kCells + static_cast<int>(i) * kColumns + c, cell.kind == Cell::TallyGroup ? groups : lines);
    }
  }
  top_ = Place(kLabels).top;
  step_ = Place(kLabels + 1).top - top_;
  Fill(kStorey, storeys);
  ReadAll(std::min(1, Storeys(plan)));
  FieldDialog::EvInitDialog();
  Focus(kName);
}

void SectionDialog::ReadAll(int storey) {
  if (register_.Read(Handle(), storey, sections_)) storey_ = storey;
  Select(kStorey, storey_);
  std::vector<std::string> lines;
  for (const SectionImage& section : sections_)
    lines.push_back(Format("%3d: ", static_cast<int>(lines.size()) + 1) + std::string(section.Name().view()));
  Fill(kList, lines);
  Open(number_);
}

void SectionDialog::Open(int number) {
  number_ = number;
  now_ = {};
  if (number)
    now_ = sections_[static_cast<std::size_t>(number) - 1];
  else
    form_.begin(now_, register_.TallyGroup());
  stored_ = now_;
  Select(kList, number - 1);
  ShowSpec();
}

void SectionDialog::ShowSpec() {
  const CellTexts texts = {register_.Spec()};
  Arrange();
  SetEntry(kName, std::string(now_.Name().view()));
  ForEachCell([&](int id, const Row&, const Cell& cell) {
    if (cell.IsList())
      Select(id, LineOf(cell, now_));
    else
      SetEntry(id, texts.Read(cell, now_));
  });
  Repaint();
}

void SectionDialog::Changed(const SectionImage& before) {
  form_.follow(now_, before);
  ShowSpec();
}

bool SectionDialog::TakeEntry(int id, std::string& text) {
  const SectionImage before = now_;
  if (id == kName) {
    now_.Name().set(text);
    return true;
  }
  const CellTexts texts = {register_.Spec()};
  if (text == texts.Read(*CellAt(id), now_)) return true;  // what is only looked at stays as it is
  const std::string fault = texts.Write(*CellAt(id), text, now_);
  if (!fault.empty()) {
    now_ = before;
    return Refuse(id, fault);
  }
  form_.follow(now_, before);
  text = texts.Read(*CellAt(id), now_);
  return true;
}

void SectionDialog::EvEntered(int) {
  ShowSpec();
  Step(+1);
}

bool SectionDialog::TakeTyped() {
  const int id = Focused();
  std::string text = Text(id);
  if ((!IsCell(id) && id != kName) || (IsCell(id) && CellAt(id)->IsList()) || text == Entry(id)) return true;
  if (!TakeEntry(id, text)) return false;
  ShowSpec();
  return true;
}

void SectionDialog::EvSelChange(int id) {
  if (id == kList || id == kStorey) {
    if (!MayDrop()) {
      Select(kList, number_ - 1);
      return Select(kStorey, storey_);
    }
    if (id == kList) return Open(Selected(kList) + 1);
    return ReadAll(Selected(kStorey));
  }
  const SectionImage before = now_;
  TakeLine(*CellAt(id), Selected(id), now_);
  Changed(before);
}

bool SectionDialog::MayDrop() {
  return now_.bytes == stored_.bytes ||
         platform::Ask(Handle(), "入力中の断面は登録されていません。\n\n取り消してもよろしいですか？", "確　認！");
}

// ---- keys ---------------------------------------------------------------------------------------------------------

void SectionDialog::EvCommand(int key) {
  const int id = Focused(), step = key == kDown || key == kPageDown ? 1 : -1;
  const bool list = id == kList || id == kStorey || (IsCell(id) && CellAt(id)->IsList());
  switch (key) {
    case kF10:
      FlashButton(kF10);
      if (TakeTyped()) CmOk();
      return;
    case kNew:
    case kEscape: FlashButton(key == kNew ? kNew : kCancelButton); return Command(key == kNew ? kNew : kCancelButton);
    case kHome: return RunCalculator();
    case kEnter: return list ? Step(+1) : EnterField();
    case kPageUp:
    case kPageDown:
    case kUp:
    case kDown: break;
    default: return;
  }
  const bool sections = key == kPageUp || key == kPageDown;
  if (!list && !sections) return Step(step);
  const int of = sections ? kList : id, before = Selected(of), last = Lines(of) - 1;
  const int line = before < 0 && step < 0 ? last : before + step;
  if (line < 0 || line > last) return platform::Beep();
  Select(of, line);
  EvSelChange(of);
}

int SectionDialog::Lines(int id) const {
  if (id == kList) return static_cast<int>(sections_.size());
  if (id == kStorey) return Storeys(register_.Plan()) + 1;
  const Cell& cell = *CellAt(id);
  return cell.kind == Cell::TallyGroup ? 31 : static_cast<int>(cell.choices.size());
}

void SectionDialog::Step(int distance) {
  std::vector<int> stops = {kName, kStorey};
  ForEachCell([&](int id, const Row&, const Cell&) { stops.push_back(id); });
  stops.insert(stops.end(), {kF10, kCancelButton});
  const auto at = std::ranges::find(stops, Focused());
  int next = at == stops.end() ? 0 : static_cast<int>(at - stops.begin()) + distance;
  while (next >= 0 && next < static_cast<int>(stops.size()) && !Focus(stops[static_cast<std::size_t>(next)])) next += distance;
}

void SectionDialog::Command(int id) {
  if (id == kF10) CmOk();
  if (id == kCancelButton) EvSysCommand();
  if (id == kNew && MayDrop()) {
    Open(0);
    Focus(kName);
  }
}

void SectionDialog::EvSetFocus(int id) {
  FieldDialog::EvSetFocus(id);
  Repaint();  // the figure shows the place of the field
}

void SectionDialog::EvKillFocus(int id) {  // what was typed stays when it is right
  std::string text = Text(id);
  const Cell* const cell = CellAt(id);
  if (cell && !cell->IsList() && text != Entry(id)) {
    SectionImage tried = now_;
    if (CellTexts{register_.Spec()}.Write(*cell, text, tried).empty()) {
      std::swap(tried, now_);
      Changed(tried);
    }
  }
  if (id == kName && text != Entry(id)) {
    now_.Name().set(text);
    SetEntry(id, text);
  }
  FieldDialog::EvKillFocus(id);
}

void SectionDialog::EvPaint(Canvas& canvas) {
  const int id = Focused(), column = IsCell(id) ? (id - kCells) % kColumns : 0;
  Draw(canvas, form_.draw(now_, std::min(column, form_.columns(now_) - 1)), Place(kFigure));
}

// ---- storing ------------------------------------------------------------------------------------------------------

bool SectionDialog::Check() {
  const std::string name(now_.Name().view());
  if (name.empty()) return Refuse(kName, "断面名称を入力して下さい。", kErrorCaption);
  for (std::size_t i = 0; i < sections_.size(); ++i)
    if (static_cast<int>(i) + 1 != number_ && sections_[i].Name().view() == name)
      return Refuse(kName, "同一の断面名称を登録することは出来ません！", kErrorCaption);
  if (number_ == 0 && register_.Count() >= register_.Capacity())
    return Refuse(kName, Format("断面は、%d 個まで登録出来ます。", register_.Capacity()), kErrorCaption);

  DriveSettings drive{};
  if (!ReadDrvFile(Handle(), drive)) return false;
  if (drive.sectionMode == 0) return true;  // provisional: the name is enough
  int wrong = 0;
  std::string fault;
  const CellTexts texts = {register_.Spec()};
  ForEachCell([&](int id, const Row& row, const Cell& cell) {
    if (wrong || cell.IsList()) return;
    const std::string text = texts.Read(cell, now_);
    const bool bar = row.cells[0].kind == Cell::Bars && cell.kind == Cell::Millimetres && now_.Word(row.cells[0].at);
    const bool hoop = cell.kind == Cell::Hoops && !text.empty() && (now_.Word(cell.with) & 0xFFFF) == 0;
    SectionImage tried = now_;
    if (hoop || (bar && text.empty()))
      fault = "１本の長さを入力して下さい。";
    else if (text.empty() && row.needed(now_))
      fault = Trimmed(row.label) + "を入力して下さい。";
    else if (!text.empty())
      fault = texts.Write(cell, text, tried);
    if (!fault.empty()) wrong = id;
  });
  return wrong == 0 || Refuse(wrong, fault, kErrorCaption);
}

bool SectionDialog::StoreSpec() {  // the form stays open for the next one
  if (!Check()) return false;
  const bool isNew = number_ == 0;
  bool everywhere = true;
  if (!isNew && register_.PerStorey()) {
    const std::string storey(register_.Plan().storeyName[storey_].view());
    everywhere = platform::Ask(Handle(), Format("全ての階の断面を変更しますか？\n\n「いいえ」は、%s だけを変更します。", storey.c_str()),
                               "確　認！");
  }
  const int number = isNew ? register_.Count() + 1 : number_;
  const std::string name(now_.Name().view());
  if (!register_.Store(Handle(), number, storey_, everywhere, now_, form_)) return false;
  platform::Send(Owner().Handle(), {UM_SECTION_REGISTERED, 0x10001, number});
  number_ = isNew ? 0 : number;
  ReadAll(storey_);
  Focus(kName);
  SetText(kHintLine, "※　" + name + " を登録しました。");
  return false;
}

void SectionDialog::EvSysCommand() {
  if (MayDrop()) CloseProgram();
}
void SectionDialog::CloseProgram() { platform::Post(Owner().Handle(), {UM_SECTION_CLOSE_FRAME, 999}); }

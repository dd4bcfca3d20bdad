#include "companions/section/section_dialog.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/files/program_caption.h"
#include "ui/messages.h"

using namespace ui;

namespace {

constexpr int kNew = 101, kName = 201, kStorey = 202, kList = 203, kFigure = 700, kCancelButton = 2, kHintLine = 900;
constexpr int kCells = 301, kLabels = 1001, kHeads = 1101, kColumns = 3;  // the first one of the first row
enum : int { kUp = 112, kDown, kPageUp, kPageDown, kEscape, kHome = 120 };
constexpr int kRowStep = 12, kFirstRow = 22;
constexpr Colour kBlack = {}, kBlue = {0, 0, 191}, kRed = {255, 0, 0}, kWhite = {255, 255, 255}, kLightGrey = {208, 208, 208},
                 kGreen = {0, 127, 127};
constexpr const char* kErrorCaption = "Error !";

const KeyCommand kKeys[] = {
    {platform::F1, kNew},       {platform::F10, kF10},       {platform::Enter, kEnter},       {platform::Up, kUp},
    {platform::Down, kDown},    {platform::PageUp, kPageUp}, {platform::PageDown, kPageDown}, {platform::Home, kHome},
    {platform::Escape, kEscape}};
const Tint kTints[] = {
    {100, kBlue}, {{kLabels, kHeads - 1}, kBlue}, {{kHeads, 1999}, kBlack}, {kFigure, kBlack, kWhite}, {kHintLine, kRed}};

struct Typing {
  Cell::Kind kind;
  int limit;  // also for full-width digits
  const char* hint;
};
// clang-format off
constexpr Typing kTyping[] = {
    {Cell::Millimetres, 10,  "※　寸法を入力して下さい。(単位 mm)"},
    {Cell::Corner,      30, "※　幅x高さを入力して下さい。(単位 mm)　例：50x80"},
    {Cell::Bars,        30, "※　本数-径を入力して下さい。　例：8-D22"},
    {Cell::Hoops,       30, "※　径@ピッチを入力して下さい。　例：D10@100　２本ずつは 2-D10@100"},
    {Cell::HoopShape,   4,  "※　形状　1:\uE3D2 2:\uE3C7 3:\uE3C8 4:\uE3C9　　柱 5:\uE3D7 10:\uE3D6 16:\uE3D3 18:\uE3E6 20:\uE406　梁 5:\uE3DB 6:\uE407 7:\uE408 8:\uE40C"},
    {Cell::PieceLength, 10,  "※　１本の長さを入力して下さい。(単位 mm)"},
    {Cell::Mesh,        30, "※　径@ピッチを入力して下さい。　例：D13@200　交互の配筋は D10D13@200"},
    {Cell::WallMesh,    30, "※　径@ピッチを入力して下さい。　例：D13@200、D10D13@200　本数の指定は 12-D13"},
    {Cell::Ties,        30, "※　径@ピッチを入力して下さい。　例：D10@1000　１列に２本は 2-D10@1000"},
    {Cell::Pitched,     30, "※　径@ピッチを入力して下さい。　例：D10@1000"},
    {Cell::Length,      10,  "※　長さ(単位 mm)、または積算仕様の記号を入力して下さい。　例：L2"},
    {Cell::Extension,   30, "※　長さを入力して下さい。　例：200、40d、L2　フック付きは 200+90"},
};
// clang-format on

bool IsCell(int id) { return id >= kCells && id < kLabels; }
int RowOf(int id) { return (id - kCells) / kColumns; }
std::string Trimmed(std::string text) {  // the rows below a heading begin with blanks
  while (text.starts_with("　")) text.erase(0, 2);
  return text;
}

}  // namespace

// ---- the frame ----------------------------------------------------------------------------------------------------

std::unique_ptr<SectionWindow> StartSection(int sectionFile) {
  const platform::Window running = platform::FindTopLevel(kSectionFiles[sectionFile].title);
  if (!running) return std::make_unique<SectionWindow>(sectionFile);
  platform::Raise(running);
  platform::Post(running, {UM_SECTION_ASKED});
  return nullptr;
}

SectionWindow::SectionWindow(int sectionFile)
    : ShellWindow(ProgramCaption(kSectionFiles[sectionFile].title), kGreen, UM_SECTION_CLOSE_FRAME,
                  [sectionFile](Dialog& frame) { return std::make_unique<SectionDialog>(frame, sectionFile); }) {}

int SectionWindow::EvMessage(Message message) {
  if (message.number == UM_SECTION_ASKED) owed_ = true;
  if (message.number == UM_SECTION_REGISTERED) Tell(message.word, message.value);
  return ShellWindow::EvMessage(message);
}

void SectionWindow::Tell(int word, int number) {  // to the window that stands in drv.dat now
  DriveSettings drive{};
  if (platform::Exists("drv.dat") && ReadDrvFile(Handle(), drive))
    platform::Post(drive.planListener, {UM_SECTION_REGISTERED, word, number});
  owed_ = false;
}

void SectionWindow::Report() {
  if (owed_) Tell(0x10000, 0);
  ShellWindow::Report();
}

// ---- what stands where --------------------------------------------------------------------------------------------

SectionLayout::SectionLayout(const Form& form, bool perStorey) {
  constexpr int kLeft = 74, kLabel = 76, kField = 62, kHeight = 11;
  controls = {{Frame, kFigure, {342, 18, 126, 232}},
              {Label, 100, {4, 6, 62, 8}, "No.: 断面"},
              {List, kList, {4, 18, 64, 254}},
              {Label, 100, {kLeft, 6, kLabel, 8}, "断面名称"},
              {Edit, kName, {kLeft + kLabel, 4, 40, kHeight}}};
  if (perStorey)
    controls.insert(controls.end(),
                    {{Label, 100, {kLeft + kLabel + 52, 6, 12, 8}, "階"}, {DropDown, kStorey, {kLeft + kLabel + 66, 4, 62, kHeight}}});
  for (std::size_t i = 0; i < form.rows.size(); ++i) {
    const Row& row = form.rows[i];
    const int y = kFirstRow + static_cast<int>(i) * kRowStep, number = static_cast<int>(i);
    controls.push_back({Label, kLabels + number, {kLeft, y + 2, kLabel, 8}, row.label});
    for (int c = 0; c < kColumns; ++c) {
      const int x = kLeft + kLabel + c * (kField + 1), id = number * kColumns + c;
      if (row.heads[c]) controls.push_back({Label, kHeads + id, {x + 2, y + 2, kField, 8}, row.heads[c]});
      if (row.cells[c].kind == Cell::None) continue;
      const bool list = row.cells[c].IsList();
      controls.push_back({list ? DropDown : Edit, kCells + id, {x, y, list ? 2 * kField : kField, kHeight}});
      for (const Typing& typing : kTyping)
        if (typing.kind == row.cells[c].kind) rules.fields.push_back({kCells + id, typing.limit, "%s", typing.hint});
    }
  }
  controls.insert(controls.end(), {{Button, kNew, {252, 256, 66, 14}, "[F1] 新　規 "},
                                   {Button, kF10, {322, 256, 70, 14}, "[F10] 登　録 "},
                                   {Button, kCancelButton, {396, 256, 70, 14}, "[ESC] 終　了 "},
                                   {Centred, kHintLine, {4, 276, 464, 8}}});
  layout = {"断面登録", 472, 288, controls, kTints, kLightGrey, 12};
  rules.fields.push_back({kName, 6, "%s", "※　断面名称を入力して下さい。　[PageUp] [PageDown] で登録済みの断面を表示します。"});
  rules.restingHint = "※　\uE3B6\uE3B7 で選択して下さい。";
  rules.hints = {{kNew, "※　新しい断面を登録します。"}, {kF10, "※　断面を登録します。"}, {kCancelButton, "※　処理を終了します。"}};
}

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

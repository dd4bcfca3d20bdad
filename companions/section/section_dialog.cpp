#include "companions/section/section_dialog.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/files/old_sizes.h"
#include "ui/messages.h"
#include "ui/section_answer.h"
#include "ui/shell_window.h"

using namespace ui;

namespace {

enum : int { kUp = 112, kDown, kPageUp, kPageDown, kEscape, kHome = 120 };
constexpr const char* kErrorCaption = "Error !";

const KeyCommand kKeys[] = {
    {platform::F1, kNew},    {platform::F2, kTurnPage},  {platform::F10, kF10},       {platform::Enter, kEnter},
    {platform::Up, kUp},     {platform::Down, kDown},    {platform::PageUp, kPageUp}, {platform::PageDown, kPageDown},
    {platform::Home, kHome}, {platform::Escape, kEscape}};

bool IsCell(int id) { return id >= kCells && id < kFigure; }
int RowOf(int id) { return (id - kCells) / kColumns; }

}  // namespace

SectionDialog::SectionDialog(Dialog& frame, int sectionFile)
    : SectionLayout(FormOf(sectionFile), kSectionFiles[sectionFile].perStorey),
      FieldDialog(frame, layout, kKeys, rules),
      register_(sectionFile),
      form_(FormOf(sectionFile)) {}

bool SectionDialog::Asks(const std::string& question, platform::OnEnter preset) const {
  return platform::Ask(Handle(), question, "確　認！", platform::Icon::Question, preset);
}

const Cell* SectionDialog::CellAt(int id) const { return IsCell(id) ? &form_.RowAt(RowOf(id)).cells[(id - kCells) % kColumns] : nullptr; }

void SectionDialog::ForEachCell(Page page, auto act) const {
  const int columns = form_.columns(now_);
  for (int i = 0; i < form_.Rows(); ++i) {
    const Row& row = form_.RowAt(i);
    if (form_.PageOf(i) != page || !row.applies(now_)) continue;
    for (int c = 0; c < columns; ++c)
      if (row.cells[c].kind) act(kCells + i * kColumns + c, row, row.cells[c]);
  }
}

void SectionDialog::Arrange() {
  SetText(kTurnPage, page_ == Page::Common ? "[F2] 詳　細 " : "[F2] 基　本 ");
  const int columns = form_.columns(now_);
  for (int row = 0, line = 0; row < form_.Rows(); ++row) {
    const Row& there = form_.RowAt(row);
    const bool shown = form_.PageOf(row) == page_ && there.applies(now_);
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
  for (int i = 0; i < form_.Rows(); ++i) {
    for (int c = 0; c < kColumns; ++c) {
      const Cell& cell = form_.RowAt(i).cells[c];
      std::vector<std::string> lines;
      for (const Choice& choice : cell.choices) lines.emplace_back(choice.text);
      if (cell.IsList()) Fill(kCells + i * kColumns + c, cell.kind == Cell::TallyGroup ? groups : lines);
    }
  }
  top_ = Place(kLabels).top;
  step_ = Place(kLabels + 1).top - top_;
  Fill(kStorey, storeys);
  ReadAll(std::min(1, Storeys(plan)));
  Open(0);
  FieldDialog::EvInitDialog();
  Focus(kName);
}

void SectionDialog::ReadAll(int storey) {
  if (register_.Read(Handle(), storey, sections_)) storey_ = storey;
  Select(kStorey, storey_);
  std::vector<std::string> lines;
  for (const auto& [section, lacking] : sections_)
    lines.push_back(Format("%3d: ", static_cast<int>(lines.size()) + 1) + std::string(section.Name().view()) + (lacking ? " (未)" : ""));
  Fill(kList, lines);
}

void SectionDialog::Open(int number) {
  number_ = number;
  now_ = {};
  if (number) {
    now_ = sections_[static_cast<std::size_t>(number) - 1].image;
  } else {
    form_.begin(now_, register_.TallyGroup());
    page_ = Page::Common;
  }
  stored_ = now_;
  Select(kList, number - 1);
  ShowSpec();
  if (Lacking()) SetText(kHintLine, "※　この階には未登録です。下の階の断面を表示しています。[F10] で登録します。");
}

void SectionDialog::ShowSpec() {
  const CellTexts texts = {register_.Spec()};
  Arrange();
  SetEntry(kName, std::string(now_.Name().view()));
  ForEachCell(page_, [&](int id, const Row&, const Cell& cell) {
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
  const std::string fault = Write(*CellAt(id), text, now_);
  if (!fault.empty()) {
    now_ = before;
    return Refuse(id, fault);
  }
  form_.follow(now_, before);
  text = texts.Read(*CellAt(id), now_);
  return true;
}

std::string SectionDialog::Write(const Cell& cell, std::string_view text, SectionImage& section) {
  const CellTexts texts = {register_.Spec()};
  const std::string fault = texts.Write(cell, text, section);
  return fault.empty() || !register_.ReadSpec(Handle()) ? fault : texts.Write(cell, text, section);  // it may know the bar by now
}

void SectionDialog::EvEntered(int) {
  ShowSpec();
  Step(+1);
}

bool SectionDialog::IsTyping() const {
  const int id = Focused();
  return (id == kName || (IsCell(id) && !CellAt(id)->IsList())) && Text(id) != Entry(id);
}

bool SectionDialog::TakeTyped() {
  const int id = Focused();
  std::string text = Text(id);
  if (!IsTyping()) return true;
  if (!TakeEntry(id, text)) return false;
  ShowSpec();
  return true;
}

void SectionDialog::EvSelChange(int id) {
  if (id == kStorey && number_ == 0) return ReadAll(Selected(kStorey));  // a new section is the same on all storeys
  if (id == kList || id == kStorey) {
    if (!MayDrop()) {
      Select(kList, number_ - 1);
      return Select(kStorey, storey_);
    }
    if (id == kList) return Open(Selected(kList) + 1);
    ReadAll(Selected(kStorey));
    return Open(number_);
  }
  const SectionImage before = now_;
  TakeLine(*CellAt(id), Selected(id), now_);
  Changed(before);
}

bool SectionDialog::MayDrop() {
  const std::string name = Text(kName), named = name.empty() ? "" : "「" + name + "」";
  return (now_.bytes == stored_.bytes && !IsTyping()) ||
         Asks("入力中の断面" + named + "は登録されていません。\n\n取り消してもよろしいですか？", platform::OnEnter::No);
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
    case kTurnPage:
      FlashButton(kTurnPage);
      if (TakeTyped()) TurnPage();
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

void SectionDialog::TurnPage() {
  Focus(kName);  // the field that has the focus is about to go
  page_ = page_ == Page::Common ? Page::Details : Page::Common;
  ShowSpec();
  int first = 0;
  ForEachCell(page_, [&](int id, const Row&, const Cell&) { first = first ? first : id; });
  Focus(first);
}

void SectionDialog::Step(int distance) {
  std::vector<int> stops = {kName, kStorey};
  ForEachCell(page_, [&](int id, const Row&, const Cell&) { stops.push_back(id); });
  stops.insert(stops.end(), {kF10, kCancelButton});
  const auto at = std::ranges::find(stops, Focused());
  int next = at == stops.end() ? 0 : static_cast<int>(at - stops.begin()) + distance;
  while (next >= 0 && next < static_cast<int>(stops.size()) && !Focus(stops[static_cast<std::size_t>(next)])) next += distance;
}

void SectionDialog::Command(int id) {
  if (id == kF10) CmOk();
  if (id == kTurnPage) TurnPage();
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
    const std::string fault = Write(*cell, text, tried);
    if (fault.empty()) {
      std::swap(tried, now_);
      Changed(tried);
    } else if (Focused() == kF10 || Focused() == kTurnPage) {
      return void(Refuse(id, fault));  // and the button does not go down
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
    if (static_cast<int>(i) + 1 != number_ && sections_[i].image.Name().view() == name)
      return Refuse(kName, "同一の断面名称を登録することは出来ません！", kErrorCaption);
  if (number_ == 0 && register_.Count() >= register_.Capacity())
    return Refuse(kName, Format("断面は、%d 個まで登録出来ます。", register_.Capacity()), kErrorCaption);

  DriveSettings drive{};
  if (!ReadDrvFile(Handle(), drive) || !register_.ReadSpec(Handle())) return false;
  if (drive.sectionMode == 0) return true;  // provisional: the name is enough
  int wrong = 0;
  std::string fault;
  for (const Page page : {Page::Common, Page::Details}) {
    ForEachCell(page, [&](int id, const Row& row, const Cell& cell) {
      if (wrong) return;
      fault = FaultOf({register_.Spec()}, row, cell, now_);
      if (!fault.empty()) wrong = id;
    });
  }
  if (wrong && form_.PageOf(RowOf(wrong)) != page_) TurnPage();
  return wrong == 0 || Refuse(wrong, fault, kErrorCaption);
}

bool SectionDialog::MayTakeName() {
  const std::string was(stored_.Name().view()), name(now_.Name().view());
  if (number_ == 0 || name == was) return true;
  if (!Asks("「" + name + "」を新しい断面として登録しますか？", platform::OnEnter::Yes))
    return Asks("「" + was + "」の名称を「" + name + "」に変更しますか？\n\n配置済みの部材も「" + name + "」になります。",
                platform::OnEnter::No);
  number_ = 0;
  Select(kList, -1);
  return Check();
}

std::optional<bool> SectionDialog::IsEverywhere() {
  SectionImage renamed = stored_;
  renamed.Name() = now_.Name();
  if (number_ == 0 || !register_.PerStorey()) return true;
  if (Lacking() || (renamed.bytes == now_.bytes && now_.bytes != stored_.bytes)) return false;  // a name holds for all storeys anyway
  const std::string name(now_.Name().view()), storey(register_.Plan().storeyName[storey_].view());
  const bool differ = register_.DiffersByStorey(number_, stored_, form_);
  const std::string all = differ ? name + " は、階によって断面が異なります。\n\n全ての階を " + storey + " と同じ断面にしますか？"
                                 : "全ての階の断面を変更しますか？";
  if (Asks(all, differ ? platform::OnEnter::No : platform::OnEnter::Yes)) return true;
  return Asks(storey + " の断面だけを変更しますか？", platform::OnEnter::Yes) ? std::optional(false) : std::nullopt;
}

bool SectionDialog::StoreSpec() {  // the form stays open for the next one, unless the frame ends the program
  if (!Check() || !MayTakeName()) return false;
  const std::optional<bool> everywhere = IsEverywhere();
  if (!everywhere) return false;
  const bool isNew = number_ == 0;
  const int number = isNew ? register_.Count() + 1 : number_;
  const std::string name(now_.Name().view());
  const Stored stored = register_.Store(Handle(), number, storey_, *everywhere, now_, form_);
  if (stored == Stored::Not) return false;
  ReadAll(storey_);
  Open(isNew ? 0 : number);
  if (stored == Stored::WithOtherSizes) TellOfOldSizes(Handle(), name + " の寸法が変わりました。配置済みの部材は、元の寸法のままです。");
  Focus(kName);
  SetText(kHintLine, "※　" + name + " を登録しました。");
  platform::Send(Owner().Handle(), {UM_SECTION_REGISTERED, SectionAnswer{.registered = true, .count = 1}.Word(), number});
  return false;
}

void SectionDialog::EvSysCommand() {
  if (MayDrop()) CloseProgram();
}
void SectionDialog::CloseProgram() { platform::Post(Owner().Handle(), {UM_SECTION_CLOSE_FRAME, ShellWindow::kEnd}); }

// The edits of the build-out dialog, laid over the current row
#include "common/core/number.h"
#include "planedit/dialogs/buildout_editor/beam_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/buildout_dialog.h"

using namespace fks;
using namespace plan::cell;
using plan::BuildoutLineTable, plan::LinePage;

namespace {

constexpr const char *kKindsOfLines =
                         "集計区分は、以下の値を入力して下さい。\n\n 0 : 空白行\n\n 2 : 明細行\n\n 4 : コメント行\n\n 5 : 手拾い明細行\n\n "
                         "6 : 手拾いコメント行",
                     *kBlockIsFull =
                         "入力件数のオーバーフロー！\n\n自動拾い出し明細・・・ＭＡＸ３０行\n\n手拾い明細データ・・・ＭＡＸ３０行";

bool IsCell(int id) { return id == kKind || id == kName || id == kComment || plan::FindCell(id); }

void Complain(const ui::Dialog& dialog, const char* text, const char* caption) {
  platform::Beep();
  platform::Box(dialog.Handle(), text, caption);
}

}  // namespace

void Cad_Fks::ToggleEditMode() {
  if (!editing_ && beamPanel_ && !Enabled(kNotes)) return;  // the special notes are open
  if (!KeepLine()) return;
  const auto preset = computedChanged_ ? platform::OnEnter::Yes : platform::OnEnter::No;  // hand lines last in any case
  if (editing_ && linesChanged_ && !Ticked(kFixed) &&
      platform::Ask(Handle(), "データ固定を設定しますか？", "確認！", platform::Icon::Information, preset)) {
    linesChanged_ = computedChanged_ = false;
    Tick(kFixed);
  }
  editing_ = !editing_;
  row_ = 0;
  CloseLine();
  SetText(kEdit, editing_ ? "編集終了 [F1]" : "編 集 [F1]");
  SetText(kF10, editing_ ? "確定 [F10]" : "終了 [F10]");
  Enable({kInsert, kDelete}, editing_);
  Enable(kNotes, beamPanel_ && !editing_);
  RefreshLineView();
  if (editing_) return;
  Focus(kEdit);
  SetText(kGuide, GuideText(job_.Kind(), 0));
}

void Cad_Fks::InsertLine() {
  if (Current() < BuildoutLineTable::kLastMoved && lines_[BuildoutLineTable::kLastMoved].kind != takeoff::kBlankLine) {
    platform::Beep();
    if (!platform::Ask(Handle(), "30行目のデータは、消去されます。\n\n    よろしいですか？", "確　認", platform::Icon::Question,
                       platform::OnEnter::No))
      return void(Focus(focusedCell_));
    linesChanged_ = computedChanged_ = true;
  }
  if (!KeepLine()) return;
  CloseLine();
  lines_.InsertLine(Current());
  RefreshLineView();
}

void Cad_Fks::DeleteLine() {
  if (Current() < BuildoutLineTable::kLastMoved && takeoff::IsComputed(lines_[Current()].kind)) {  // a take-off would bring it back
    linesChanged_ = computedChanged_ = true;
    panel_->LeaveLines();
  }
  CloseLine();
  unstored_ = true;
  lines_.DeleteLine(Current());
  RefreshLineView();
}

// ---- one line

void Cad_Fks::ConfirmField() {
  const int id = Focused();
  if (!IsCell(id)) return Command(id);
  if (id == kKind) return ConfirmKind();
  if (!entry_) return;
  const plan::Entered entered = TakeCell(id);
  entered.next == kNone ? CommitAndAdvance() : void(Focus(entered.next));
}

plan::Entered Cad_Fks::TakeCell(int id) {
  const plan::Entered entered = entry_->Enter(static_cast<Id>(id), Text(id));
  ShowCells();
  if (entered.beep) platform::Beep();
  if (entered.box) platform::Box(Handle(), entered.box, entered.caption);
  return entered;
}

bool Cad_Fks::TakeFocusedCell() {
  const int id = Focused();
  if (!entry_ || !IsCell(id) || id == kKind || Text(id) == ConfirmedText(id)) return true;
  const plan::Entered entered = TakeCell(id);
  if (entered.beep) Focus(entered.next);
  return !entered.beep;
}

void Cad_Fks::ConfirmLine() {
  if (TakeFocusedCell()) CommitAndAdvance();
}

std::optional<BuildoutLineRecord> Cad_Fks::EnteredLine() const {
  if (!entry_) return {};
  const BuildoutLineRecord line = entry_->Committed();
  BuildoutLineRecord empty{}, before = lines_[Current()];
  empty.kind = before.kind = line.kind;
  const auto differs = [&](const BuildoutLineRecord& other) { return std::memcmp(&line, &other, sizeof line) != 0; };
  return differs(empty) && differs(before) ? std::optional(line) : std::nullopt;
}

bool Cad_Fks::KeepLine() {
  if (!TakeFocusedCell()) return false;
  if (const auto line = EnteredLine()) CommitLine(*line);
  return true;
}

void Cad_Fks::ConfirmKind() {
  int kind = Number(Text(kKind));
  if (kind == takeoff::kBlankLine) {
    const bool last = Current() == BuildoutLineTable::kLines - 1;
    CommitLine({});
    Advance();
    if (last) Focus(kF10);
    return;
  }
  if (!takeoff::IsComputed(kind) && !takeoff::IsByHand(kind)) return Complain(*this, kKindsOfLines, "Error !");
  if (takeoff::IsComputed(kind) && !takeoff::IsComputed(lines_[Current()].kind))  // the next take-off would drop it
    kind = takeoff::IsComment(kind) ? takeoff::kHandCommentLine : takeoff::kHandDetailLine;
  if (!lines_.HasRoom(kind, Current())) return Complain(*this, kBlockIsFull, "Error");
  LoadLineIntoEditor(kind);
}

void Cad_Fks::LoadLineIntoEditor(int kind) {
  CloseLine();
  const BuildoutLineRecord& line = lines_[Current()];
  entry_.emplace(line, kind, page_, usual_, panel_->Figures(), state_.spec);
  LayOverRow(kKind);
  if (takeoff::IsComment(kind)) {
    SetText(kFirstRow + row_, Format("%2d  %d    ※", Current() + 1, kind));
    LayOverRow(kComment);
  } else {
    SetText(kFirstRow + row_, Format("%2d", Current() + 1));
    LayOverRow(kName);
    for (const plan::NumberCell& cell : plan::CellsOf(page_)) LayOverRow(cell.id);
    if (page_ == LinePage::Bars) {
      LayOverRow(kBarKindName);
      LayOverRow(kDiameterMark);
    }
  }
  ShowCells();
  Focus(entry_->FirstCell());
}

void Cad_Fks::ShowCells() {
  for (const Id id : {kKind, kName, kComment}) SetText(id, entry_->Text(id));
  for (const plan::NumberCell& cell : plan::CellsOf(page_)) SetText(cell.id, entry_->Text(cell.id));
  const char* const name = plan::BarKindName(job_.Kind(), entry_->Line().barKind);
  SetText(kBarKindName, name ? name : "");
}

std::string Cad_Fks::ConfirmedText(int cell) const {
  if (entry_) return entry_->Text(static_cast<Id>(cell));
  return cell == kKind ? Format("%d", int{lines_[Current()].kind}) : "";
}

void Cad_Fks::QuickLine(int face) {
  if (!entry_ || focusedCell_ < kWidth || focusedCell_ > kArea || !entry_->QuickLine(static_cast<std::size_t>(face))) return;
  panel_->LeaveLines();
  ShowCells();
  Focus(kWidth);
}

void Cad_Fks::PickName(Id cell, int kind) {
  if (!entry_ || !Focus(cell)) return;
  SetText(cell, Format("%d", kind));
  ConfirmField();
}

void Cad_Fks::CommitLine(const BuildoutLineRecord& line) {
  BuildoutLineRecord& current = lines_[Current()];
  if (std::memcmp(&line, &current, sizeof line) != 0) {
    linesChanged_ = unstored_ = true;
    if (takeoff::IsComputed(line.kind) || takeoff::IsComputed(current.kind)) {
      computedChanged_ = true;
      panel_->LeaveLines();
    }
  }
  current = line;
  entry_.reset();
}

void Cad_Fks::CommitAndAdvance() {
  if (entry_ && focusedCell_ != kKind) CommitLine(entry_->Committed());
  Advance();
}

void Cad_Fks::Advance() {
  if (Current() < BuildoutLineTable::kLines - 1) return MoveCursor(kDown);
  ToggleEditMode();
}

void Cad_Fks::CloseLine() {
  entry_.reset();
  for (const ui::Ids cells : kCellControls) Show(cells, false);
  focusedCell_ = 0;
  if (!editing_) ShowHelpers(0);
}

void Cad_Fks::LayOverRow(int id) {
  const ui::Rect own = Place(id), row = Place(kFirstRow + row_);
  const int lift = IsCell(id) ? 2 : 0;  // an edit has its text in the middle, a label at the top
  SetPlace(id, {own.left, row.top - lift, own.right, row.bottom - lift});
  Show(id);
}

// ---- the focus

void Cad_Fks::EvSetFocus(int id) {
  if (!editing_) return;
  if (IsCell(id)) focusedCell_ = id;
  SetText(kGuide, GuideText(job_.Kind(), id));
  ShowHelpers(id);
}

void Cad_Fks::EvKillFocus(int id) {
  if (id == kComment && entry_) entry_->Enter(kComment, Text(id));  // a click on 確定 takes the focus away
  if (IsCell(id)) SetText(id, ConfirmedText(id));
}

// The lists of what the cell takes stand beside it, and the bars of a beam over its panel
void Cad_Fks::ShowHelpers(int cell) {
  const bool kinds = cell == kKind || cell == kBarKind, names = entry_ && (cell == kConcrete || cell == kFormwork);
  const bool bars = beamPanel_ && plan::FindCell(cell) && cell >= kDiameter;
  if (kinds) kinds_.ShowChoices(cell, Place(kKind));
  if (names) names_.ShowChoices(static_cast<Id>(cell), Number(ConfirmedText(cell)), Place(cell));
  if (bars && !summary_.Shown())
    summary_.ShowBeam(beamPanel_->SectionName(), std::get<takeoff::BeamBuildout>(panel_->Figures()), state_.spec);
  kinds_.Show(0, kinds);
  names_.Show(0, names);
  summary_.Show(0, bars);
}

#include "specedit/rules/rule_dialog.h"

#include <algorithm>
#include <utility>

#include "common/core/number.h"
#include "common/rules/lengths.h"

namespace specedit {

namespace {

using enum LengthSpec::Mode;

constexpr const char* kDepthText = "D'";
constexpr struct {
  const char *left, *right, *hint;
} kModes[] = {
    {"", "", "※　長さを定着常用記号で入力して下さい。（↑・↓：入力モード切り替え）"},
    {"", "d", "※　長さを鉄筋径の倍数で入力して下さい。（↑・↓：入力モード切り替え）"},
    {"", "", "※　長さをｍｍで入力して下さい。（↑・↓：入力モード切り替え）"},
    {"ﾌ", "ﾟ", "※　長さを ﾌｯｸ の曲げ角度で入力して下さい。（↑・↓：入力モード切り替え）"},
    {"", "", "※　梁有効成（Ｄ’）を余長とする。（↑・↓：入力モード切り替え）"},
};

int ModesOf(const LengthField& field) { return 1 + (field.kind == LengthField::kExtra ? kBeamDepth : kHook); }
bool Allows(const LengthField& field, int mode) { return 0 <= mode && mode < ModesOf(field); }

std::string LengthText(int value) { return value == 0 ? "" : Format("%4d", value); }

// In millimetres "L2" would count as 0 and "40d" as 40: they were meant for another mode. An empty field is no length.
bool IsOfAnotherMode(std::string_view text, int mode) {
  const std::size_t first = text.find_first_not_of(" +-");
  if (first == text.npos) return false;
  return text[first] < '0' || text[first] > '9' || (mode == kMillimetres && text.find_first_of("dD") != text.npos);
}

std::string NumberText(const Takes& takes, int value) {
  return value == 0 && takes.zero == Takes::kZeroEmpty ? "" : Format(takes.format, value);
}

int ValueIn(const NumberField& field) {
  const CodedCount coded = CodedCount::Of(*field.word);
  return field.part == NumberField::kCode ? coded.code : field.part == NumberField::kCount ? coded.number : *field.word;
}

void Store(const NumberField& field, int value) {
  switch (field.part) {
    case NumberField::kWholeWord: *field.word = value; break;
    case NumberField::kCode: *field.word = CodedCount{value, 0}.Word(); break;  // its count follows it
    case NumberField::kCount: *field.word = *field.word + value; break;
  }
}

}  // namespace

RuleDialog::RuleDialog(ui::Dialog& menu, Session& session, RuleForm form)
    : RuleDialog(menu, session, std::make_unique<const RuleLayout>(std::move(form))) {}

RuleDialog::RuleDialog(ui::Dialog& menu, Session& session, std::unique_ptr<const RuleLayout> layout)
    : SettingsDialog(menu, session, layout->Layout(), layout->Rules()), layout_(std::move(layout)) {}

// ---- between the record and the fields ----------------------------------------------------------------------------

void RuleDialog::ShowSpec() {
  for (const LengthField& field : layout_->lengths) ShowLength(field);
  for (const NumberField& field : layout_->numbers) SetEntry(field.id, field.word ? NumberText(field.takes, ValueIn(field)) : "");
  ShowGates();
}

void RuleDialog::ShowGates() {
  for (const Gate& gate : form_.gates) PassGates(gate.id);
}

void RuleDialog::ShowLength(const LengthField& field) {
  const int mode = field.kind == LengthField::kAdded && field.rule->word == 0 ? kMillimetres : field.rule->mode();
  const int value = static_cast<std::int16_t>(field.rule->value());
  const bool symbol = LengthSpec::kGeneral <= value && value <= LengthSpec::kLap;
  modes_[field.id] = mode;
  ShowUnits(field.id, mode);
  if (mode == kSymbol) return SetEntry(field.id, symbol ? std::string(session_.spec.anchorageSymbol[value - 1].view()) : "");
  SetEntry(field.id, mode == kBeamDepth && Allows(field, mode) ? kDepthText : LengthText(value));
}

bool RuleDialog::StoreSpec() {
  for (const LengthField& field : layout_->lengths) *field.rule = ConfirmedLength(field);
  for (const NumberField& field : layout_->numbers)
    if (field.word) Store(field, Value(field.id));
  return true;
}

LengthSpec RuleDialog::ConfirmedLength(const LengthField& field) const {
  const int mode = modes_.at(field.id);
  if (mode == kSymbol) return LengthSpec::Of(kSymbol, ParseAnchorageSymbol(Entry(field.id)));
  return Allows(field, mode) ? LengthSpec::Of(static_cast<LengthSpec::Mode>(mode), Value(field.id)) : *field.rule;
}

int RuleDialog::ParseAnchorageSymbol(std::string_view text) const {
  for (const int symbol : {LengthSpec::kGeneral, LengthSpec::kBottomBar, LengthSpec::kLap})
    if (!text.empty() && text == session_.spec.anchorageSymbol[symbol - 1].view()) return symbol;
  return LengthSpec::kNoSymbol;
}

int RuleDialog::Value(int id) const { return Number(Entry(id)); }

const LengthField* RuleDialog::LengthOf(int id) const {
  const auto found = std::ranges::find(layout_->lengths, id, &LengthField::id);
  return found == layout_->lengths.end() ? nullptr : &*found;
}

// ---- Enter ----------------------------------------------------------------------------------------------------------

bool RuleDialog::TakeEntry(int id, std::string& text) {
  if (const LengthField* field = LengthOf(id)) return TakeLength(*field, text);
  return TakeNumber(*std::ranges::find(layout_->numbers, id, &NumberField::id), text);
}

bool RuleDialog::TakeLength(const LengthField& field, std::string& text) {
  if (!Allows(field, mode_)) return Tell(form_.wrongMode, field.id);
  const int value = Number(text);
  if (mode_ == kSymbol && ParseAnchorageSymbol(text) == LengthSpec::kNoSymbol) return Reject(field.id);
  if ((mode_ == kDiameters || mode_ == kMillimetres) && IsOfAnotherMode(text, mode_)) return Reject(field.id);
  if (mode_ == kDiameters && value < 0) return Reject(field.id);
  if (mode_ == kHook && value != 90 && value != 135 && value != 180) return Reject(field.id);
  if (mode_ != kSymbol) text = mode_ == kBeamDepth ? kDepthText : LengthText(value);
  modes_[field.id] = mode_;
  return true;
}

bool RuleDialog::TakeNumber(const NumberField& field, std::string& text) {
  const double typed = text.empty() ? 0 : TypedNumber(text);
  if (!(typed >= field.takes.lowest && typed <= field.takes.highest)) return Reject(field.id);
  const int value = Number(text);
  if (field.takes.diameter && value != 0 && FindDiameterIndex(value, 0, session_.spec) == 0) return Reject(field.id);
  text = NumberText(field.takes, value);
  return true;
}

bool RuleDialog::Reject(int id) {
  const auto own = std::ranges::find_if(form_.refusals, [&](const Refusal& refusal) { return refusal.fields.Has(id); });
  return Tell(own == form_.refusals.end() ? Refusal{id, true} : *own, id);
}

bool RuleDialog::Tell(const Refusal& refusal, int id) {
  if (refusal.beeps) platform::Beep();
  if (refusal.text) return Refuse(id, refusal.text);
  Focus(id);
  return false;
}

void RuleDialog::EvEntered(int id) {
  PassGates(id);
  if (form_.sketch && form_.sketch->field == id) Repaint();
  if (!Follow(kEnter)) FocusNext();
}

void RuleDialog::PassGates(int id) {
  for (const Gate& gate : form_.gates) {
    if (gate.id != id) continue;
    const bool open = gate.opens(Value(id));
    Enable(gate.fields, open);
    if (!open) Clear(gate.fields, gate.closedText);
    for (int field = gate.fields.first; field <= gate.fields.last; ++field) PassGates(field);
  }
}

void RuleDialog::Clear(ui::Ids ids, const char* text) {
  for (int id = ids.first; id <= ids.last; ++id) {
    SetEntry(id, text);
    if (LengthOf(id)) ShowUnits(id, modes_[id] = kSymbol);
  }
}

// ---- the other keys, and the focus ------------------------------------------------------------------------------------

void RuleDialog::EvCommand(int key) {
  const LengthField* field = LengthOf(Focused());
  if (field && (key == kUp || key == kDown)) return CycleInputMode(*field, key == kUp ? -1 : 1);
  if (key == kF1) return Command(kF1);
  SettingsDialog::EvCommand(key);
}

void RuleDialog::Command(int id) {
  if (id == kF1) return StartInput();
  SettingsDialog::Command(id);
}

void RuleDialog::StartInput() {
  if (Enabled(kF1)) Focus(layout_->numbers.front().id);  // the type of the first row
}

void RuleDialog::CycleInputMode(const LengthField& field, int by) {
  if (!Allows(field, mode_)) return;
  mode_ = (mode_ + by + ModesOf(field)) % ModesOf(field);
  ShowUnits(field.id, mode_);
  SetText(field.id, mode_ == modes_[field.id] ? Entry(field.id) : mode_ == kBeamDepth ? kDepthText : "");
  ShowInputModeHint(field);
}

void RuleDialog::ShowUnits(int id, int mode) {
  const UnitLabels labels = layout_->UnitsOf(id);
  const bool known = Allows(*LengthOf(id), mode);
  SetText(labels.left, known ? kModes[mode].left : "?");
  SetText(labels.right, known ? kModes[mode].right : "?");
}

void RuleDialog::ShowInputModeHint(const LengthField& field) { SetText(kHintLine, Allows(field, mode_) ? kModes[mode_].hint : ""); }

void RuleDialog::EvSetFocus(int id) {
  if (id == kF1 || id == kF10 || id == kEscape) return;
  SettingsDialog::EvSetFocus(id);
  if (form_.f1 == RuleForm::kStartsOnce) Enable(kF1, false);
  if (const LengthField* field = LengthOf(id)) {
    mode_ = modes_[id];
    ShowInputModeHint(*field);
  }
  for (const FieldLegend& legend : form_.legends)
    if (legend.fields.Has(id)) ShowLegend(&legend);
}

void RuleDialog::EvKillFocus(int id) {
  SettingsDialog::EvKillFocus(id);
  if (LengthOf(id)) ShowUnits(id, modes_[id]);
  ShowLegend(nullptr);
}

void RuleDialog::ShowLegend(const FieldLegend* legend) {
  if (std::exchange(legend_, legend) != legend) Repaint();
}

void RuleDialog::EvPaint(ui::Canvas& canvas) {
  Draw(canvas, form_.figure);
  if (form_.sketch) Draw(canvas, form_.sketch->figure(Value(form_.sketch->field) != 0));
  if (legend_) Draw(canvas, legend_->figure);
}

}  // namespace specedit

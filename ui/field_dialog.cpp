#include "ui/field_dialog.h"

#include <algorithm>

#include "common/core/number.h"
#include "ui/programs.h"

namespace ui {

namespace {

std::string InFormat(const char* format, const std::string& text) {
  switch (std::string_view(format).back()) {
    case 'd': return Format(format, Number(text));
    case 'f': return Format(format, Real(text));
    default: return text;
  }
}

}  // namespace

FieldDialog::FieldDialog(Dialog& owner, const Layout& layout, std::span<const KeyCommand> keys, Rules rules, platform::Shape shape)
    : Dialog(&owner, layout, keys, shape), rules_(std::move(rules)) {
  for (const Field& field : rules_.fields) SetLimit(field.ids, field.limit);
}

const Field* FieldDialog::FieldOf(int id) const {
  const auto found = std::ranges::find_if(rules_.fields, [&](const Field& field) { return field.ids.Has(id); });
  return found == rules_.fields.end() ? nullptr : &*found;
}

const std::string& FieldDialog::Entry(int id) const {
  static const std::string none;
  const auto found = entries_.find(id);
  return found == entries_.end() ? none : found->second;
}

void FieldDialog::SetEntry(int id, std::string text) {
  SetText(id, text);
  entries_[id] = std::move(text);
}

bool FieldDialog::Refuse(int id, std::string_view text, std::string_view caption, Alarm alarm) {
  if (alarm == Loud) platform::Beep();
  platform::Box(Handle(), text, caption);
  Focus(id);
  return false;
}

void FieldDialog::EnterField() {
  const int id = Focused();
  const Field* field = FieldOf(id);
  if (!field) {
    if (Follow(kEnter)) return;
    FlashButton(id);
    return Command(id);
  }
  std::string text = field->limit ? Text(id, field->limit) : Text(id);
  if (!TakeEntry(id, text)) return;
  SetEntry(id, InFormat(field->format, text));
  EvEntered(id);
}

void FieldDialog::CmOk() {
  if (rules_.takesTyped) {
    for (auto& [id, entry] : entries_) entry = Text(id);
  }
  if (StoreSpec()) Close();
}

void FieldDialog::CmCancel() { Close(); }
void FieldDialog::RunCalculator() { OpenCalculator(Handle()); }

bool FieldDialog::Follow(int key) { return ui::Follow(*this, rules_.moves, key); }

void FieldDialog::EvInitDialog() { ShowSpec(); }

void FieldDialog::EvSetFocus(int id) {
  const Field* field = FieldOf(id);
  const auto hint = std::ranges::find_if(rules_.hints, [&](const Hint& hint) { return hint.ids.Has(id); });
  SetText(rules_.hintLine, field && *field->hint ? field->hint : hint != rules_.hints.end() ? hint->text : rules_.restingHint);
}

void FieldDialog::EvKillFocus(int id) {
  const bool stores = rules_.takesTyped && Focused() == kF10;  // by the mouse as by its key: what is typed is taken
  if (entries_.contains(id) && !stores) SetText(id, entries_[id]);
  if (*rules_.restingHint) SetText(rules_.hintLine, rules_.restingHint);
}

void FieldDialog::Report() {
  if (rules_.endsCalculator) CloseCalculator();
  if (rules_.sent)
    platform::Send(Owner().Handle(), rules_.report);
  else
    platform::Post(Owner().Handle(), rules_.report);
}

}  // namespace ui

#include "specedit/rules/rule_form.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "common/core/number.h"

namespace specedit {

namespace {

constexpr int kCharacter = 4, kTextHeight = 8, kEditHeight = 10, kNumberColumn = 14, kLengthDigits = 4;  // dialog units

int WidthOf(const char* text) { return kCharacter * static_cast<int>(std::strlen(text)); }

}  // namespace

ui::Control Sign(const char* text, int id) { return {ui::Label, id, {1, 1, WidthOf(text) + 1, kTextHeight}, text}; }
ui::Control Indent(int width) { return {ui::Label, kSign, {0, 0, width, kTextHeight}}; }

RuleLayout::RuleLayout(RuleForm given) : form(std::move(given)) {
  tints_ = {{kHeading, kBlue}, {kGreyBox, kBlack, kLightGrey}, {kRowLabel, kBlue}, {kWhiteBox, kBlack, kWhite}, {kSign, kBlue},
            {kHintLine, kRed}};
  const auto button = [&](int id, int column, const char* text) {
    controls_.push_back({ui::Button, id, {4 + 84 * column, form.height - 32, 80, 18}, text});
  };
  const bool starts = form.f1 == RuleForm::kStarts || form.f1 == RuleForm::kStartsOnce;
  if (starts) button(kF1, 0, form.f1Caption);
  for (const RuleTable& table : form.tables) Place(table);
  const int column = form.f1 == RuleForm::kNoF1 ? 0 : 1;
  button(kF10, column, kConfirmCaption);
  button(kEscape, column + 1, kCancelCaption);
  if (form.f1 == RuleForm::kOwnF1) button(kF1, 0, form.f1Caption);
  controls_.push_back({ui::Centred, kHintLine, {0, form.height - 11, form.width, kTextHeight + 1}});
  controls_.insert(controls_.end(), form.controls.begin(), form.controls.end());
  tints_.insert(tints_.end(), form.tints.begin(), form.tints.end());
}

ui::Rules RuleLayout::Rules() const {
  ui::Rules rules = {.fields = {},
                     .moves = form.moves,
                     .hints = form.hints,
                     .report = form.report,
                     .endsCalculator = true,
                     .restingHint = form.restingHint};
  for (const LengthField& field : lengths) rules.fields.push_back({field.id, kLengthDigits, "%s"});
  for (const NumberField& field : numbers) rules.fields.push_back({field.id, field.takes.digits, "%s", field.takes.hint});
  return rules;
}

UnitLabels RuleLayout::UnitsOf(int edit) const {
  const UnitLabels& run = *std::ranges::find_if(form.units, [&](const UnitLabels& units) { return units.edits.Has(edit); });
  return {edit, edit + run.left, edit + run.right};
}

void RuleLayout::Place(const RuleTable& table) {
  const int names = table.at.x + kNumberColumn, cells = names + table.nameWidth;
  const int lines = static_cast<int>(table.rows.size()) + (table.cellsHeading ? 1 : 0);
  controls_.push_back({ui::Frame, kGreyBox, {table.at.x, table.at.y, cells + table.cellsWidth + 1 - table.at.x, lines * kRowHeight + 2}});
  int y = table.at.y + 1;
  if (table.cellsHeading) {
    PlaceLabel(kRowLabel, "No.", {table.at.x + 1, y});
    PlaceLabel(kRowLabel, table.nameHeading, {names, y});
    PlaceLabel(kRowLabel, table.cellsHeading, {cells, y});
    y += kRowHeight;
  }
  for (const RuleRow& row : table.rows) {
    if (row.number) PlaceLabel(kRowLabel, rowNumbers_.emplace_back(Format("%2d", row.number)).c_str(), {table.at.x + 2, y});
    PlaceLabel(kRowLabel, row.name, {names, y});
    controls_.push_back({ui::Frame, kWhiteBox, {cells, y, table.cellsWidth, row.below == RuleRow::kLine ? kEditHeight : kRowHeight}});
    int x = cells + 1;
    for (const RuleCell& cell : row.cells) x += std::visit([&](const auto& content) { return Place(content, {x, y}); }, cell);
    y += kRowHeight;
  }
}

int RuleLayout::Place(const LengthField& field, ui::Point at) {
  const UnitLabels units = UnitsOf(field.id);
  controls_.push_back({ui::Label, units.left, {at.x, at.y + 1, kCharacter, kTextHeight}});
  controls_.push_back({ui::Edit, field.id, {at.x + kCharacter, at.y, kLengthWidth - 2 * kCharacter, kEditHeight}});
  controls_.push_back({ui::Label, units.right, {at.x + kLengthWidth - kCharacter, at.y + 1, kCharacter, kTextHeight}});
  tints_.insert(tints_.end(), {{units.left, kGreen}, {units.right, kGreen}, {field.id, kBlack, kWhite}});
  lengths.push_back(field);
  return kLengthWidth;
}

int RuleLayout::Place(const NumberField& field, ui::Point at) {
  const int width = kDigitWidth + (field.takes.digits - 1) * kCharacter;
  controls_.push_back({ui::Edit, field.id, {at.x, at.y, width - 1, kEditHeight}});
  tints_.push_back({field.id, kBlack, kWhite});
  numbers.push_back(field);
  return width;
}

int RuleLayout::Place(ui::Control control, ui::Point at) {
  const int width = control.at.x + control.at.width;
  control.at.x += at.x;
  control.at.y += at.y;
  controls_.push_back(control);
  return width;
}

void RuleLayout::PlaceLabel(int id, const char* text, ui::Point at) {
  if (*text) controls_.push_back({ui::Label, id, {at.x, at.y + 1, WidthOf(text), kTextHeight}, text});
}

}  // namespace specedit

#include "takeoffcalc/engine/detail_records.h"

#include "common/core/text.h"

namespace engine {

namespace {

constexpr int kSymbol = 6, kFormulaText = 54, kPositions = 5;

}  // namespace

bool IsBlank(const MemberRowTables& rows, std::size_t row) {
  const auto* concrete = PartOf(rows.concrete, row);
  const auto* formwork = PartOf(rows.formwork, row);
  const auto* bars = PartOf(rows.bars, row);
  return (row >= rows.heads.size() || rows.heads[row].symbol.find_first_not_of(' ') == std::string::npos) &&
         (!concrete || concrete->kind == 0) && (!formwork || formwork->kind == 0) && (!bars || (bars->code == 0 && bars->nameCode == 0));
}

TakeoffDetailRecord DetailOf(const MemberRowTables& rows, std::size_t row) {
  TakeoffDetailRecord record = {};
  const RowHead head = row < rows.heads.size() ? rows.heads[row] : RowHead{};
  record.symbol.set(Padded(head.symbol, kSymbol));
  record.lineType = 1;
  record.mark = head.mark;
  record.places = head.places;
  if (const auto* part = PartOf(rows.concrete, row)) {
    record.concreteKind = part->kind;
    record.concreteCount = part->count;
    record.concreteWidth = part->a;
    record.concreteHeight = part->b;
    record.concreteLength = part->c;
    record.concreteExtra = part->extra;
    record.concreteVolume = part->m3;
  }
  if (const auto* part = PartOf(rows.formwork, row)) {
    record.formworkKind = part->kind;
    record.formworkCount = part->count;
    record.formworkWidth = part->a;
    record.formworkLength = part->b;
    record.formworkArea = part->m2;
  }
  if (const auto* part = PartOf(rows.bars, row)) {
    record.barCode = part->code;
    record.barMembers = part->members;
    record.barLength = part->length;
    record.anchorage = part->end1;
    record.extraLength = part->end2;
    record.lap = part->lap;
    record.barsPerMember = part->perMember;
    record.barName = part->nameCode;
    record.barShape = part->positionCode;
    record.hoopPieces = part->pieces;
    (part->unequalWelds ? record.unequalWelds : record.equalWelds) = static_cast<std::uint16_t>(part->welds);
    record.barMetres = part->metres;
    record.mechanicalJoints = part->joints;
    record.anchorPlates = part->plates;
    if (part->nameCode == kMesh) record.weldedMesh = part->perMember;
  }
  return record;
}

TakeoffFormulaRecord FormulaOf(const MemberRowTables& rows, std::size_t line) {
  TakeoffFormulaRecord record = {};
  for (std::size_t column = 0; column < 3; ++column) {
    const std::string* text = PartOf(rows.formulas[column], line);
    if (text) record.kind[column] = static_cast<int>(column) + 1;
    record.text[column].set(Padded(text ? *text : std::string(), kFormulaText));
  }
  return record;
}

std::vector<TakeoffPositionRecord> PositionsOf(const TakeoffEngineState& e) {
  const GroupValues& group = e.group;
  std::vector<TakeoffPositionRecord> records;
  for (int i = 0; i < group.count; ++i) {
    if (i % kPositions == 0) {
      TakeoffPositionRecord& added = records.emplace_back();
      added.symbol.set(Padded(i == 0 ? group.symbol : "", kSymbol));
      added.lineType = 2;
      added.memberKindCode = i == 0 ? group.positionKind : 0;
      added.places = i == 0 ? group.count : 0;
    }
    TakeoffPositionRecord& record = records.back();
    const int entry = i % kPositions;
    const auto& [y, x] = e.members[static_cast<std::size_t>(group.first - 1 + i)].grid;
    record.gridCode[entry].x = x;
    record.gridCode[entry].y = y;
    record.sequence[entry] = group.sequence + i + 1;
    record.entries = entry + 1;
  }
  return records;
}

}  // namespace engine

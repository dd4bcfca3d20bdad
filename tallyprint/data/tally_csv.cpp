#include "tallyprint/data/tally_csv.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <optional>

#include "common/core/number.h"
#include "common/tally/stock_lengths.h"
#include "tallyprint/data/tables.h"

namespace {

constexpr const char* kFile = "buibetu.csv";
constexpr const char* kExporter = "QarvoToExcel.exe";
constexpr int kStoreys = kMostStoreys + 1, kDiameters = EstimationSpec::kDiameters, kSlots = 8, kGroups = 5;
constexpr const char* kNewLine = "\r\n";

enum DiameterCell {
  kWeightCell,
  kSpiralCell,
  kEqualWeldCell,
  kUnequalWeldCell,
  kWeldCell,
  kCouplerCell,
  kUnequalCouplerCell,
  kPlateCell,
  kDiameterCells
};
enum SlotCell { kSlotWeight, kSlotSpiral, kSlotWelds, kSlotCells };

struct GroupCells {
  std::string diameter[kDiameters][kDiameterCells], highStrength[kSlots][kSlotCells];
};
struct StoreyCells {
  std::string concrete[8], formwork[12];
  GroupCells group[kGroups];
};

void Add(std::string& text, std::string_view cell) {  // every cell ends with a comma
  const bool quoted = cell.find_first_of(",\"\r\n") != cell.npos;
  if (quoted) text += '"';
  for (const char byte : cell) text.append(quoted && byte == '"' ? 2 : 1, byte);
  text += quoted ? "\"," : ",";
}
template <std::size_t N>
void Add(std::string& text, const std::string (&cells)[N]) {
  for (const std::string& cell : cells) Add(text, cell);
}
void Add(std::string& text, const GroupCells& group) {
  for (const auto& diameter : group.diameter) Add(text, diameter);
  for (const auto& slot : group.highStrength) Add(text, slot);
}
std::string Joined(const auto& mark, std::string_view name) { return std::string(mark.view()).append(name); }

// ---- what stands above the table ----------------------------------------------------------------------------------

std::optional<std::string> GradeCells(const EstimationSpec& spec, int group) {  // none: the bounds are no two diameters in ascending order
  std::string cells;
  int range = 0;
  for (const int diameter : EstimationSpec::kNominalDiameters) {
    Add(cells, spec.gradeOfRange[range][group].view());
    if (range < 2 && diameter == spec.diameterBound[group][range]) ++range;
  }
  return range == 2 ? std::optional(cells) : std::nullopt;
}

std::optional<std::string> Head(Owner owner, const Session& session) {
  const KeyPlan& plan = session.plan;
  const EstimationSpec& spec = session.spec;
  std::string text;
  Add(text, plan.buildingName.view());
  text += Format("\r\n\r\n共通事項,基礎層数,地下,地上,塔屋,\r\n,%d,%d,%d,%d,\r\n\r\n", static_cast<int>(plan.foundationLayers),
                 static_cast<int>(plan.basements), static_cast<int>(plan.aboveGround), static_cast<int>(plan.penthouses));
  for (const int diameter : EstimationSpec::kNominalDiameters) text += Format(",%d", diameter);
  text += ",,高強度せん断補強筋,品名,記号,\r\n";
  for (int group = 0; group < kGroups; ++group) {
    const auto grades = GradeCells(spec, group);
    if (!grades) {
      platform::Box(owner, Format("計算仕様エラー(%02d)", group + 1), "Error !");
      return std::nullopt;
    }
    Add(text, spec.mainBarSymbol[group].view());
    text += *grades + ',';
    for (const std::string_view cell : {spec.hoopSymbol[group].view(), spec.productName[group].view(), spec.productName2[group].view()})
      Add(text, cell);
    text += kNewLine;
  }
  return text + kNewLine;
}

// The sizes are in the order of the product, of whose bars some may have been dropped from the columns
double SizeInSlot(const EstimationSpec& spec, int group, int slot) {
  const int bar = Number(spec.tallyColumn[group][EstimationSpec::kStandardDiameters + slot].view());
  for (std::size_t i = 0; slot < spec.highStrengthCount[group] && i < std::size(spec.productSize[group]); ++i) {
    if (Number(spec.productDiameter[group][i].view()) == bar) return spec.productSize[group][i];
  }
  return 0;
}

GroupCells Headings(const EstimationSpec& spec, int group) {
  GroupCells cells;
  for (int d = 0; d < kDiameters; ++d) {
    const std::string name = Joined(spec.mainBarSymbol[group], spec.diameter[group][d].view());
    const char* const names[] = {name.c_str(), "スパイラル", "圧接(同)", "圧接(異)", "溶接", "機継手(同)", "機継手(異)", "定着プ"};
    std::copy(std::begin(names), std::end(names), cells.diameter[d]);
  }
  for (int slot = 0; slot < kSlots; ++slot) {
    const double size = SizeInSlot(spec, group, slot);
    cells.highStrength[slot][kSlotWeight] = Joined(spec.hoopSymbol[group], size == 0 ? "---" : Format("%.1f", size));
    cells.highStrength[slot][kSlotSpiral] = "スパイラル";
    cells.highStrength[slot][kSlotWelds] = "溶接";
  }
  return cells;
}

// ---- the quantities -----------------------------------------------------------------------------------------------

class Filler {
 public:
  Filler(const Session& session, bool withLoss)
      : spec_(session.spec), longBarColumn_(LongBarColumn(session.options)), withLoss_(withLoss) {}

  void Fill(StoreyCells& cells, int group, const TakeoffSubtotalRecord& record) const {
    const int concrete = record.concreteKind, formwork = record.formworkKind;
    if (group == 0 && concrete >= 1 && concrete <= 8 && record.concreteVolume != 0)
      cells.concrete[concrete - 1] = Format("%11.2f", static_cast<double>(record.concreteVolume));
    if (group == 0 && formwork >= 1 && formwork <= 12 && record.formworkArea != 0)
      cells.formwork[formwork - 1] = Format("%11.2f", static_cast<double>(record.formworkArea));

    const bool secondLine = OnSecondLine(record.rowCode);
    const int slots = secondLine ? static_cast<int>(spec_.highStrengthCount[group]) : 0;
    for (int value = 0; value < 8; ++value) {
      const int diameter = secondLine ? 8 + value - slots : value;
      if (value < slots)
        FillSlot(cells.group[group].highStrength[value], group, value, record);
      else if (diameter < kDiameters)
        FillDiameter(cells.group[group].diameter[diameter], group, diameter, value, record);
    }
  }

 private:
  static void Count(std::string& cell, double count) {  // two bars share a weld: there are halves
    const double halves = std::round(2 * count);
    if (halves != 0) cell = Format("%.*f", std::fmod(halves, 2) != 0, halves / 2);
  }
  void Weight(std::string& cell, int group, int column, double metres, std::optional<int> lossRate) const {
    if (metres == 0) return;
    double kilograms = metres * spec_.tallyColumnWeight[group][column];
    if (withLoss_) kilograms += kilograms * lossRate.value_or(0) * 0.001;
    cell = Format("%.3f", std::floor(kilograms + 0.5) * 0.001);
  }

  void FillSlot(std::string (&cells)[kSlotCells], int group, int slot, const TakeoffSubtotalRecord& record) const {
    const int loss = spec_.highStrengthLossRate[group][slot];
    switch (KindOf(record.rowCode)) {
      case kLengths: return Weight(cells[kSlotWeight], group, 8 + slot, record.bars[slot], loss);
      case kSpirals: return Weight(cells[kSlotSpiral], group, 8 + slot, record.bars[slot], loss);
      case kWelds: return Count(cells[kSlotWelds], record.bars[slot]);
      default: return;
    }
  }
  void FillDiameter(std::string (&cells)[kDiameterCells], int group, int diameter, int value, const TakeoffSubtotalRecord& record) const {
    const int column = OnSecondLine(record.rowCode) ? 8 + value : value;
    const std::optional<int> loss = LossRateOf(spec_, group, diameter, longBarColumn_);
    switch (KindOf(record.rowCode)) {
      case kLengths:
        Weight(cells[kWeightCell], group, column, record.bars[value], loss);
        Count(cells[kCouplerCell], record.mechanicalJoints[value]);
        return Count(cells[kPlateCell], record.anchorPlates[value]);
      case kEqualWelds: return Count(cells[kEqualWeldCell], record.bars[value]);
      case kSpirals: return Weight(cells[kSpiralCell], group, column, record.bars[value], loss);
      case kWelds: return Count(cells[kWeldCell], record.bars[value]);
      case kUnequalWelds: return Count(cells[kUnequalWeldCell], record.bars[value]);
      default: return;
    }
  }

  const EstimationSpec& spec_;
  const int longBarColumn_;
  const bool withLoss_;
};

struct Line {
  int group, recordId, record;
};
using Lines = std::map<std::pair<int, int>, std::vector<Line>>;  // by category and storey

Lines ReadLines(Owner owner, const Session& session) {
  Lines lines;
  for (int group = 0; group < kGroups; ++group) {
    const int rows = session.options.word[TakeoffOptions::StoreyTally + group] - 1;
    const auto table = rows > 0 ? LoadIntermediateIndex(owner, session.Folder(), TallyBy::Storey, group) : nullptr;
    for (int r = 0; table && r < rows && r < IntermediateTallyTable::kRows; ++r) {
      const IntermediateTallyTable::Row row = table->At(r);
      if (row.code == IntermediateTallyTable::kMember) lines[{row.secondKey, row.firstKey}].push_back({group, row.recordId, row.record});
    }
  }
  return lines;
}

// Those that have a name; behind them "その他", if anything was tallied there
std::vector<std::pair<int, std::string_view>> Categories(const KeyPlan& plan, const Lines& lines) {
  constexpr int kOther = 0;
  std::vector<std::pair<int, std::string_view>> categories;
  for (int category = 1; category <= std::ssize(plan.tallyName); ++category)
    if (!TallyName(plan, category).empty()) categories.emplace_back(category, TallyName(plan, category));
  if (std::ranges::any_of(lines, [](const auto& cell) { return cell.first.first == kOther; })) categories.emplace_back(kOther, "その他");
  return categories;
}

class Subtotals {
 public:
  explicit Subtotals(Folder folder)
      : takeoff_(OpenPatiently(PathOf(folder, "D-MID.DAT"))), volume99_(OpenPatiently(PathOf(folder, "d-m99.dat"))) {}
  bool Opened() const { return takeoff_ && volume99_; }
  bool Read(const Line& line, TakeoffSubtotalRecord& record) {
    platform::File& file = line.recordId / 10000 == 11 ? volume99_ : takeoff_;
    return line.record >= 1 && file.Read((line.record - 1LL) * static_cast<long long>(sizeof record),
                                         std::as_writable_bytes(std::span(&record, 1))) == sizeof record;
  }

 private:
  platform::File takeoff_, volume99_;
};

void AddBlock(std::string& text, std::string_view category, std::string_view storey, const StoreyCells& cells) {
  Add(text, category);
  Add(text, storey);
  Add(text, cells.concrete);
  Add(text, cells.formwork);
  for (int group = 0; group < kGroups; ++group) {
    if (group > 0) text.append(22, ',');
    Add(text, cells.group[group]);
    text += kNewLine;
  }
}

bool Fail(Owner owner, const char* text, const char* caption = "Error !") {
  platform::Box(owner, text, caption);
  return false;
}

}  // namespace

bool WriteTallyCsv(Owner owner, const Session& session, bool withLoss) {
  const KeyPlan& plan = session.plan;
  auto text = Head(owner, session);
  if (!text) return false;

  StoreyCells headings;
  for (int kind = 1; kind <= 8; ++kind) headings.concrete[kind - 1] = ConcreteName(plan, kind);
  for (int kind = 1; kind <= 12; ++kind) headings.formwork[kind - 1] = FormworkName(plan, kind);
  for (int group = 0; group < kGroups; ++group) headings.group[group] = Headings(session.spec, group);
  AddBlock(*text, "集計区分", "階", headings);

  Subtotals subtotals(session.Folder());
  if (!subtotals.Opened()) return Fail(owner, "小計ファイルのオープンエラー！");
  Lines lines = ReadLines(owner, session);
  const Filler filler(session, withLoss);
  for (const auto& [category, name] : Categories(plan, lines)) {
    for (int storey = kStoreys; storey >= 1; --storey) {
      StoreyCells cells;
      for (const Line& line : lines[{category, storey}]) {
        TakeoffSubtotalRecord record;
        if (!subtotals.Read(line, record)) return Fail(owner, "小計データファイルの読み込みエラー！");
        filler.Fill(cells, line.group, record);
      }
      AddBlock(*text, name, plan.storeyName[storey - 1].view(), cells);
    }
  }
  if (!IsCurrent(session)) return false;
  return platform::Replace(kFile, std::as_bytes(std::span(*text))) || Fail(owner, "CSVファイルの作成に失敗しました！", "");
}

bool ExporterInstalled() { return !platform::InstalledProgram(kExporter).empty(); }

void StartSpreadsheetExporter() {
  const std::string exporter = platform::InstalledProgram(kExporter);
  if (exporter.empty())
    platform::Beep();
  else
    platform::Start(exporter, kFile);
}

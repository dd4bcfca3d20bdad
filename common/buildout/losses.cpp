#include "common/buildout/losses.h"

#include <algorithm>
#include <optional>
#include <set>

#include "common/buildout/line_store.h"
#include "common/buildout/storey_buildouts.h"
#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/files/storey_range.h"

namespace takeoff {
namespace {

using platform::File;

constexpr const char* kLineFile = "F-TRN.DAT";
constexpr const char* kKindNames[] = {"柱", "梁", "床板", "独立基礎", "連続基礎", "壁"};  // as kPlacementFiles

template <class R>
std::vector<R> ReadAll(File& file) {
  const int count = static_cast<int>(file.Size() / static_cast<long long>(sizeof(R)));
  return ReadStorey<R>(file, {1, count, count});
}

// ---- where the estimator finds a member

Point MiddleOf(const I32 (&line)[4]) { return {(ToMm(line[0]) + ToMm(line[2])) / 2, (ToMm(line[1]) + ToMm(line[3])) / 2}; }
Point PlaceOf(const ColumnPlacementRecord& column) { return {ToMm(column.referenceX), ToMm(column.referenceY)}; }
Point PlaceOf(const SlabPlacementRecord& slab) { return MiddleOf(slab.reference); }
Point PlaceOf(const auto& member) { return MiddleOf(member.axis); }

std::string FromGridLine(const GridAxis& axis, Mm at) {
  int line = 0;
  while (line < axis.spans && ToMm(axis.line[line + 1]) <= at) ++line;
  const Mm beside = at - ToMm(axis.line[line]);
  return std::string(axis.name[line].view()) + (beside != 0 ? Format("%+d", beside) : "");
}

std::string Described(const KeyPlan& plan, std::string_view section, Point at) {
  return std::string(section) + (section.empty() ? "(" : " (") + FromGridLine(plan.x, at.x) + ", " + FromGridLine(plan.y, at.y) + ")";
}

// ---- the search

class Search {
 public:
  Search(std::string_view folder, const KeyPlan& plan, const ChangeTogether::Held& held) : folder_(folder), plan_(plan), held_(held) {}

  Losses Run() {
    const bool opened = ReadLines() && Read<ColumnPlacementRecord>(kColumnFile) && Read<BeamPlacementRecord>(kBeamFile) &&
                        Read<SlabPlacementRecord>(kSlabFile) && Read<IsolatedFootingPlacementRecord>(kIsolatedFootingFile) &&
                        Read<ContinuousFootingPlacementRecord>(kContinuousFootingFile) && Read<WallPlacementRecord>(kWallFile);
    if (opened && std::ranges::count(orphans_, true) > 0) found_.all.insert(found_.all.end(), unindexed_.begin(), unindexed_.end());
    return found_;
  }

 private:
  File* Open(const char* name, File& own) {
    if (File* const held = held_ ? held_(name) : nullptr) return held;
    own = OpenPatiently(PathOf(folder_, name));
    if (!own) found_.unopened = name;
    return own ? &own : nullptr;
  }

  bool ReadLines() {
    File file;
    if (!Open(kLineFile, file)) return false;
    for (const BuildoutLineRecord& line : ReadAll<BuildoutLineRecord>(file)) filled_.push_back(line.kind != kBlankLine);
    orphans_ = filled_;
    return true;
  }

  template <class R>
  bool Read(const PlacementFile& kind) {
    File own, indexes;
    File* const file = Open(kind.name, own);
    if (!file || (kind.buildoutIndex && !Open(kind.buildoutIndex, indexes))) return false;
    for (int storey = 0; storey < kind.Blocks(plan_); ++storey) {
      const StoreyRange range = ReadStoreyRange(*file, storey, kind.Blocks(plan_), kind.recordSize);
      const std::vector<R> members = ReadStorey<R>(*file, range);
      for (const R& member : members)
        if (IsZero(member)) found_.all.push_back({Loss::kMember, &kind, storey});
      if constexpr (requires { &R::buildoutFlags; }) {
        auto stored = ReadStorey<BuildoutIndexRecord>(indexes, {range.first, range.last, range.last});
        if (std::ssize(stored) < range.Size()) found_.cutIndex = kind.buildoutIndex;
        for (const BuildoutIndexRecord& index : stored) NoteNumbers(index);
        for (std::size_t i = 0; i < std::min(members.size(), stored.size()); ++i) Check(kind, storey, members[i], stored[i]);
      }
    }
    return true;
  }

  void NoteNumbers(const BuildoutIndexRecord& index) {
    for (const auto* block : {&index.computedLine, &index.enteredLine}) {
      if (IsZero(*block)) continue;
      for (const int number : *block) {
        if (IsLineNumber(number)) found_.highestLine = std::max(found_.highestLine, number);
        if (IsFilled(number)) orphans_[static_cast<std::size_t>(number) - 1] = false;
      }
    }
  }

  void Check(const PlacementFile& kind, int storey, const auto& member, const BuildoutIndexRecord& index) {
    if (SectionOf(member) == 0) return;
    const auto loss = [&](Loss::What what) {
      return Loss{what, &kind, storey, Described(plan_, index.sectionName.view(), PlaceOf(member))};
    };
    if (!IsZero(index)) {
      if (const auto what = LostOf(index, (member.buildoutFlags.flags & kLinesFixed) != 0)) found_.all.push_back(loss(*what));
    } else if (member.buildoutFlags.section != 0) {  // the build-out editor has stored it
      found_.all.push_back(loss(Loss::kIndex));
    } else if (IsBuiltOut(member)) {
      unindexed_.push_back(loss(Loss::kComputedLines));
    }
  }

  std::optional<Loss::What> LostOf(const BuildoutIndexRecord& index, bool fixed) const {  // the worst
    std::optional<Loss::What> lost;
    for (std::size_t slot = 0; slot < std::size(index.inUse); ++slot) {
      const int number = NumberAt(index, slot);
      const char mark = index.inUse[slot];
      if (mark == kInUse ? !IsLineNumber(number) : mark == '\0' && IsFilled(number)) return Loss::kIndex;
      if (mark == kInUse && !IsFilled(number)) lost = fixed || slot >= kBlockLines ? Loss::kOwnLines : Loss::kComputedLines;
    }
    return lost;
  }

  static bool IsLineNumber(int number) { return number >= 1 && number <= BuildoutFiles::kMostLines; }
  bool IsFilled(int number) const { return number >= 1 && number <= std::ssize(filled_) && filled_[static_cast<std::size_t>(number) - 1]; }

  const std::string_view folder_;
  const KeyPlan& plan_;
  const ChangeTogether::Held& held_;
  std::vector<bool> filled_, orphans_;  // by line; orphans are filled, and no index holds them
  std::vector<Loss> unindexed_;         // lost only beside orphans: else their lines have never been worked out
  Losses found_;
};

// One for each member; those that are gone are counted by storey and kind
std::vector<std::string> RowsOf(const std::vector<Loss>& losses, const KeyPlan& plan) {
  std::vector<std::string> rows;
  for (const Loss& loss : losses) {
    const auto goneWithIt = [&](const Loss& other) {
      return other.what == Loss::kMember && other.kind == loss.kind && other.storey == loss.storey;
    };
    const std::string where = std::string(StoreyName(plan, loss.storey + 1)) + " " + kKindNames[loss.kind - kPlacementFiles];
    if (loss.what == Loss::kIndex || loss.what == Loss::kOwnLines)
      rows.push_back(where + " " + loss.member + " : ふかし・雑の明細");
    else if (&loss == std::to_address(std::ranges::find_if(losses, goneWithIt)))
      rows.push_back(where + Format(" : 部材 %d 件", static_cast<int>(std::ranges::count_if(losses, goneWithIt))));
  }
  return rows;
}

}  // namespace

const char* Loss::File() const { return what == kMember ? kind->name : what == kIndex ? kind->buildoutIndex : kLineFile; }

bool Losses::AreForGood() const {
  return std::ranges::any_of(all, [](const Loss& loss) { return loss.what != Loss::kComputedLines; });
}

std::string Losses::Text(const KeyPlan& plan) const {
  if (all.empty()) return {};
  if (!AreForGood()) return "自動で拾い出したふかし明細の一部が失われています。\n\n拾い出し処理で作り直されます。";
  std::set<std::string> files;
  for (const Loss& loss : all) files.insert(loss.File());
  std::string text;
  for (const std::string& file : files) text += file + " ";
  text += "の一部が失われています。\n\n工事データをコピーから戻すか、伏図入力で次のものを入力し直して下さい。\n\n";
  constexpr std::size_t kMostRows = 15;
  const std::vector<std::string> rows = RowsOf(all, plan);
  for (std::size_t row = 0; row < std::min(rows.size(), kMostRows); ++row) text += rows[row] + "\n";
  return rows.size() > kMostRows ? text + Format("他 %d 件\n", static_cast<int>(rows.size() - kMostRows)) : text;
}

Losses FindLosses(std::string_view folder, const KeyPlan& plan, const ChangeTogether::Held& held) {
  return Search(folder, plan, held).Run();
}

bool AnyLineIsInUse(std::string_view folder) {
  return std::ranges::any_of(kPlacementFiles, [&](const PlacementFile& kind) {
    File file = kind.buildoutIndex ? OpenPatiently(PathOf(folder, kind.buildoutIndex)) : File();
    return file && std::ranges::any_of(ReadAll<BuildoutIndexRecord>(file), [](const BuildoutIndexRecord& index) {
             return std::string_view(index.inUse, sizeof index.inUse).find(kInUse) != std::string_view::npos;
           });
  });
}

}  // namespace takeoff

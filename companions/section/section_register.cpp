#include "companions/section/section_register.h"

#include <algorithm>

#include "common/files/change_together.h"
#include "common/files/old_sizes.h"

namespace {

bool Lacks(const SectionImage& storey) { return storey.Name().view().empty(); }

// What no field shows may differ from storey to storey
SectionImage InOtherStorey(SectionImage there, const SectionImage& section, bool everywhere, const Form& form) {
  if (everywhere || !Lacks(there)) there.Name() = section.Name();
  for (int row = 0; row < form.Rows(); ++row)
    for (const Cell& cell : form.RowAt(row).cells)
      for (const int word : {cell.at, cell.pitch, cell.with})
        if (word && (everywhere || cell.ofAllStoreys || cell.kind == Cell::TallyGroup)) there.Word(word) = section.Word(word);
  return there;
}

}  // namespace

bool SectionRegister::Open(Owner owner) {
  if (!ReadDrvFile(owner, drive_)) return false;
  const std::string folder(drive_.projectFolder.view()), plan = PathOf(folder, "kpl.dat");
  if (!platform::Exists(plan)) ShowFileError(owner, plan, FileFault::Open);
  if (platform::Exists("usr.dat") && !ReadUsrFile(owner, user_)) return false;
  return ReadKeyPlan(owner, folder, plan_, limits_) && ReadSpec(owner);
}

int SectionRegister::TallyGroup() const { return std::clamp<int>(user_.tallyGroup[kind_], 0, 30); }

long long SectionRegister::Place(int number, int storey) const {
  return (SectionRecord(storey, file_.perStorey ? Capacity() : 0, number) - 1LL) * file_.recordSize;
}

bool SectionRegister::ReadOne(Owner owner, platform::File& file, int number, int storey, SectionImage& section) const {
  const auto bytes = std::as_writable_bytes(std::span(section.bytes)).first(static_cast<std::size_t>(file_.recordSize));
  if (file.Read(Place(number, storey), bytes) == bytes.size()) return true;
  ShowFileError(owner, Name(), FileFault::Read);
  return false;
}

bool SectionRegister::Read(Owner owner, int storey, std::vector<ListedSection>& sections) {
  platform::File file = OpenDataFile(owner, Name());
  std::vector<ListedSection> read(static_cast<std::size_t>(std::clamp(Count(), 0, Capacity())));
  for (std::size_t i = 0; i < read.size(); ++i) {
    for (int from = storey; from >= 0 && Lacks(read[i].image); --from) {
      if (!file || !ReadOne(owner, file, static_cast<int>(i) + 1, from, read[i].image)) return false;
      read[i].lacking = from != storey;
    }
  }
  sections = std::move(read);
  return static_cast<bool>(file);
}

bool SectionRegister::DiffersByStorey(int number, const SectionImage& section, const Form& form) const {
  platform::File file = platform::File::ReadOnly(Name());
  for (int k = 0; file && k < Storeys(); ++k) {
    SectionImage there{};
    file.Read(Place(number, k), std::as_writable_bytes(std::span(there.bytes)).first(static_cast<std::size_t>(file_.recordSize)));
    if (!Lacks(there) && InOtherStorey(there, section, true, form).bytes != there.bytes) return true;
  }
  return false;
}

Stored SectionRegister::Store(Owner owner, int number, int storey, bool everywhere, const SectionImage& section, const Form& form) {
  const std::string folder(drive_.projectFolder.view());
  platform::File file = OpenDataFile(owner, Name());  // while we have it, gridedit cannot divide it anew
  const int storeys = Storeys();
  if (!file || !ReadKeyPlan(owner, folder, plan_, limits_)) return Stored::Not;
  if (storeys != Storeys()) {
    platform::Box(owner, "階数が変更されました。\n\nこの処理を終了し、もう一度実行して下さい。", "Error !");
    return Stored::Not;
  }
  ChangeTogether change(folder, [&](std::string_view name) { return name == file_.name ? &file : nullptr; });
  const std::size_t size = static_cast<std::size_t>(file_.recordSize);
  const bool isNew = number > Count();
  bool otherSizes = false, lacking = false;
  for (int k = 0; k < Storeys(); ++k) {
    SectionImage old = section;
    if (!isNew && !ReadOne(owner, file, number, k, old)) return Stored::Not;
    if (k == storey) lacking = Lacks(old);
    const bool whole = k == storey || !file_.perStorey || (lacking && Lacks(old));
    const SectionImage there = whole ? section : InOtherStorey(old, section, everywhere, form);
    otherSizes = otherSizes || (!Lacks(old) && form.taken(old) != form.taken(there));
    change.Set(file_.name, Place(number, k), std::as_bytes(std::span(there.bytes)).first(size));
  }
  const bool placedOnes = otherSizes && MarkOldSizes(folder);
  I32 next;
  next = std::max<int>(plan_.nextSection[kind_], number + 1);
  change.Set("kpl.dat", static_cast<long long>(offsetof(KeyPlan, nextSection)) + 4 * kind_, BytesOf(next));
  if (!change.Store()) {
    ShowFileError(owner, change.Missing().empty() ? Name() : PathOf(folder, change.Missing()), FileFault::Write);
    return Stored::Not;
  }
  plan_.nextSection[kind_] = next;
  return placedOnes ? Stored::WithOtherSizes : Stored::Done;
}

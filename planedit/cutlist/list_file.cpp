#include "planedit/cutlist/list_file.h"

#include <utility>

#include "common/bars/bar_texts.h"
#include "common/core/number.h"
#include "common/core/text.h"

namespace plan {

using namespace takeoff;

namespace {

constexpr const char* kName = "DUMMYLIST.TXT";
constexpr int kLabelWidth = 8, kSizeWidth = 4;

std::string Metres(const char* sign, Mm length) {  // no length leaves its place blank
  const std::string text = Format("%s%6.3f ", sign, length * 0.001);
  return length != 0 ? text : std::string(text.size(), ' ');
}

std::string SizeText(const BarPart& bar, const EstimationSpec& spec) {
  const std::string name = SizeName(spec, BarCode::Of(bar.code).group % EstimationSpec::kGroups, bar.Size());
  if (name.empty()) return std::string(kSizeWidth, ' ');
  return bar.Size() >= kFirstHighStrengthSize ? ' ' + name : name;
}

std::string BarText(const BarPart& bar, const EstimationSpec& spec) {
  if (bar.Size() == 0) return {};
  return std::string(ArrangementName(bar.nameCode)) + ' ' + BarShape(bar.positionCode) + ' ' + SizeText(bar, spec) +
         Metres("", bar.length) + Metres("+ ", bar.end1) + Metres("+ ", bar.end2) + Metres("+ ", bar.lap) +
         (bar.BarLength() != 0 ? Metres("= ", bar.BarLength()) : "") +
         Format("%3d本", WithinReach(std::int64_t{bar.perMember} * bar.members));
}

}  // namespace

std::string TextOf(const CutList& list, const EstimationSpec& spec) {
  std::string text;
  for (const CutListPart& part : list) {
    std::string_view label = part.label;
    for (const BarPart& bar : part.rows) text += Padded(std::exchange(label, {}), kLabelWidth) + BarText(bar, spec) + "\r\n";
  }
  return text;
}

bool WriteCutList(Owner owner, Folder folder, std::string_view text) {
  const std::string path = PathOf(folder, kName);
  platform::File file = platform::Exists(path) ? OpenPatiently(path) : platform::File::New(path);
  if (file && file.Replace(std::as_bytes(std::span(text)))) return true;
  ShowFileError(owner, kName, file ? FileFault::Write : FileFault::Open);
  return false;
}

std::string ReadCutList(Owner owner, Folder folder) {
  platform::File file = OpenPatiently(PathOf(folder, kName));
  std::string text(static_cast<std::size_t>(file.Size()), '\0');
  if (file && file.Read(0, std::as_writable_bytes(std::span(text))) == text.size()) return text;
  ShowFileError(owner, kName, file ? FileFault::Read : FileFault::Open);
  return {};
}

}  // namespace plan

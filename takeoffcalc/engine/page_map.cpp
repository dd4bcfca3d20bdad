#include "takeoffcalc/engine/page_map.h"

#include <algorithm>

#include "common/core/number.h"

namespace engine {

bool PageMap::Load(Owner owner, Folder folder, const TakeoffOptions& options) {
  file_ = std::clamp<int>(options.word[TakeoffOptions::PageMapFile], 1, kFiles);
  images_.resize(1);
  images_[0].next = std::clamp<int>(options.word[file_], 1, kFileLines + 1);
  return ReadDetailPageMap(owner, file_, folder, *images_[0].lines);
}

bool PageMap::StartFile() {
  if (file_ == kFiles) return false;
  ++file_;
  images_.emplace_back();
  return true;
}

bool PageMap::Append(int code, int record) {
  if (Next() > kFileLines && !StartFile()) return false;
  Image& image = images_.back();
  image.lines->lineCode[image.next - 1] = code;
  image.lines->record[image.next - 1] = record;
  ++image.next;
  return true;
}

void PageMap::PadToPageEnd() {
  while (!AtPageStart()) Append(0);
}

bool PageMap::Store(Owner owner, Folder folder, TakeoffOptions& options) const {
  int file = file_ - static_cast<int>(images_.size());
  for (const Image& image : images_) {
    const std::string name = Format("d-h%02d.dat", ++file);
    if (!platform::Replace(PathOf(folder, name), std::as_bytes(std::span(image.lines.get(), 1)))) {
      ShowFileError(owner, name, FileFault::Write);
      return false;
    }
    options.word[file] = image.next;
  }
  options.word[TakeoffOptions::PageMapFile] = file_;
  return true;
}

}  // namespace engine

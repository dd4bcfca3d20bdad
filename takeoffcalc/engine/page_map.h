// The printed order of the detail list: 45 lines a page, 500 pages a file, ten files
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "common/files/record_files.h"

namespace engine {

class PageMap {
 public:
  PageMap() : images_(1) {}
  static constexpr int kPageLines = DetailPageMap::kPageLines, kFileLines = DetailPageMap::kSlots, kFiles = 10;

  bool Load(Owner owner, Folder folder, const TakeoffOptions& options);  // the file that the last step left
  bool Append(int code, int record = 0);                                 // false: the last file is full
  bool StartFile();                                                      // false: there is no further one
  void PadToPageEnd();
  bool Store(Owner owner, Folder folder, TakeoffOptions& options) const;

  int File() const { return file_; }
  int Next() const { return images_.back().next; }  // free line, from 1
  bool AtPageStart() const { return Next() % kPageLines == 1; }

 private:
  struct Image {
    std::unique_ptr<DetailPageMap> lines = std::make_unique<DetailPageMap>();
    int next = 1;
  };
  int file_ = 1;
  std::vector<Image> images_;  // of this step; the last one is `file_`
};

}  // namespace engine

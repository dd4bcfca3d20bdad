// Another number of storeys or foundation layers: all files that are divided among them are laid out anew
#pragma once
#include <span>
#include <vector>

#include "common/files/record_files.h"

struct StoreyCounts {
  int penthouses, aboveGround, basements, foundationLayers;
  int Storeys() const { return penthouses + aboveGround + basements; }
  bool operator==(const StoreyCounts&) const = default;
};
StoreyCounts CountsOf(const KeyPlan& plan);

// Members keep their storey, counted from the foundation; those of storeys that disappear are dropped. All files change together
// or none. True: `plan` and `project` are as the files now hold them, with all that was confirmed in `plan` before.
bool ChangeStoreyCount(Owner owner, Folder folder, const StoreyCounts& counts, KeyPlan& plan, ProjectRecord& project);
void FinishStoreyChange(Folder folder);  // at the start of the program: one that was killed is finished or undone

struct Block {
  int size, inUse;
};
// In a file of `capacity` records, with the old blocks that stay; empty: their members do not fit
std::vector<int> BlockSizes(int capacity, int blocks, std::span<const Block> old);

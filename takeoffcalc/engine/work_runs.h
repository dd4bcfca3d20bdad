// A work list, sorted and cut into runs of equal rows
#pragma once
#include <algorithm>
#include <vector>

namespace engine {

template <class Key>  // an aggregate with operator<=>
class WorkRuns {
 public:
  void Add(const Key& key, int count = 1) { rows_.insert(rows_.end(), static_cast<std::size_t>(count), key); }
  bool Empty() const { return rows_.empty(); }
  template <class Take>
  void ForEachRun(Take take) {  // take(key, count), ascending
    std::sort(rows_.begin(), rows_.end());
    for (auto run = rows_.begin(); run != rows_.end();) {
      const auto end = std::upper_bound(run, rows_.end(), *run);
      take(*run, static_cast<int>(end - run));
      run = end;
    }
  }

 private:
  std::vector<Key> rows_;
};

}  // namespace engine

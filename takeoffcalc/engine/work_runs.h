// A work list, sorted and cut into runs of equal rows
#pragma once
#include <functional>
#include <vector>

namespace engine {

template <class Key>
class WorkRuns {  // Key: aggregate with operator<=>
 public:
  void Add(const Key& k);
  void ForEachRun(const std::function<void(const Key& first, int count)>& f);  // sorted ascending
  std::vector<Key> rows;
};

}  // namespace engine

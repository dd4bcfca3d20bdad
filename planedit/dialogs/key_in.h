// Collects a number that no field shows: the key that follows takes it
#pragma once
#include <string>

#include "common/core/number.h"
#include "platform/view.h"

class TKCadKeyin {
 public:
  explicit TKCadKeyin(std::size_t limit) : limit_(limit) {}
  bool EvKey(int key) {  // false: it is no digit
    if (key < '0' || key > '9') return false;
    if (digits_.size() == limit_)
      platform::Beep();
    else
      digits_ += static_cast<char>(key);
    return true;
  }
  int Take() { return Number(std::exchange(digits_, {})); }

 private:
  const std::size_t limit_;
  std::string digits_;
};

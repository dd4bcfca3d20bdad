// Collects a number that no field shows: the key that follows takes it
#pragma once
#include <string>
#include <utility>

#include "common/core/number.h"
#include "platform/view.h"

class TKCadKeyin {
 public:
  explicit TKCadKeyin(std::size_t limit) : limit_(limit) {}
  bool EvKey(int key) {  // false: it is none of its keys
    if (key == platform::Tab) {
      fresh_ |= digits_.empty();
      return true;
    }
    if (key < '0' || key > '9') return false;
    fresh_ |= key == '0' && digits_.empty();
    if (digits_.size() == limit_)
      platform::Beep();
    else
      digits_ += static_cast<char>(key);
    return true;
  }
  const std::string& Digits() const { return digits_; }
  bool IsFreshEntry() const { return fresh_; }  // it was begun with 0 or with Tab
  int Take() {
    fresh_ = false;
    return Number(std::exchange(digits_, {}));
  }

 private:
  const std::size_t limit_;
  std::string digits_;
  bool fresh_ = false;
};

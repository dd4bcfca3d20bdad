// Four operations, as on a desk calculator: each key changes what it shows
#pragma once
#include <string>

class Calculator {
 public:
  void Press(char key);  // a digit, '.', '+', '-', '*', '/', '='; 'C' clears all
  const std::string& Shown() const { return shown_; }

 private:
  void Type(char key);
  void Operate(char next);
  std::string shown_ = "0";
  double first_ = 0;     // before the operation
  char operation_ = 0;   // that waits for its second number
  bool typing_ = false;  // else the next digit begins a new number
};

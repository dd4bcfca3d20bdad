#include "companions/calcpad/calculator.h"

#include <cmath>

#include "common/core/number.h"

namespace {

constexpr std::size_t kDigits = 12;
constexpr double kLargest = 1e12;

std::string TextOf(double number) {
  if (!(std::abs(number) < kLargest)) return "エラー";
  const int whole = std::abs(number) < 1 ? 1 : static_cast<int>(std::log10(std::abs(number))) + 1;
  std::string text = Format("%.*f", static_cast<int>(kDigits) - whole, number);
  if (text.find('.') != text.npos) text.erase(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();
  return text == "-0" ? "0" : text;
}

}  // namespace

void Calculator::Press(char key) {
  if (key == 'C')
    *this = Calculator();
  else if (key == '.' || (key >= '0' && key <= '9'))
    Type(key);
  else
    Operate(key);
}

void Calculator::Type(char key) {
  if (!typing_) shown_.assign(1, '0');
  typing_ = true;
  if (shown_.size() > kDigits || (key == '.' && shown_.find('.') != shown_.npos)) return;
  if (shown_ == "0" && key != '.') shown_.clear();
  shown_ += key;
}

void Calculator::Operate(char next) {
  if (typing_ || next == '=') {
    const double second = Real(shown_);
    switch (operation_) {
      case '+': first_ += second; break;
      case '-': first_ -= second; break;
      case '*': first_ *= second; break;
      case '/': first_ /= second; break;
      default: first_ = second;
    }
    shown_ = TextOf(first_);
  }
  typing_ = false;
  operation_ = next == '=' ? 0 : next;
}

#pragma once
#include <cmath>
#include <stdexcept>
#include <string>
#include <utility>

// A number as the player sees it. "12.4K" can be anything from 12,400 to 12,500.
struct DisplayedNumber {
  double value = 0;
  double step = 0;        // what the last digit shown stands for
  bool isChange = false;  // has a sign: relative to the current value
};

inline constexpr const char* minusSign = "−";

inline std::string WithoutMarkup(std::string text) {
  for (size_t tag = text.find('<'); tag != std::string::npos; tag = text.find('<'))
    text.erase(tag, text.find('>', tag) - tag + 1);
  return text;
}

// Reads the first number in the text.
inline DisplayedNumber ReadDisplayedNumber(const std::string& label) {
  const std::string text = WithoutMarkup(label);
  const size_t begin = text.find_first_of("0123456789");
  if (begin == std::string::npos) throw std::runtime_error("No number in \"" + text + "\"");
  const std::string before = text.substr(0, begin), number = text.substr(begin);
  const bool isNegative = before.find(minusSign) != std::string::npos;

  size_t length = 0;
  const double value = std::stod(number, &length);
  const size_t point = number.substr(0, length).find('.');
  const int decimals = point == std::string::npos ? 0 : static_cast<int>(length - point) - 1;
  double unit = 1;
  for (const auto& [suffix, size] : {std::pair{'K', 1e3}, {'M', 1e6}, {'B', 1e9}, {'%', .01}})
    if (length < number.size() && number[length] == suffix) unit = size;
  return {(isNegative ? -value : value) * unit, unit * std::pow(10, -decimals),
          isNegative || before.find('+') != std::string::npos};
}

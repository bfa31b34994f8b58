#pragma once
#include <cmath>
#include <stdexcept>
#include <string>
#include <utility>

// A number as the player sees it. "12.4K" can be anything from 12,400 to 12,500.
struct Figure {
  double value = 0, step = 0;
  bool isChange = false;  // has a sign: relative to the current value
};

inline constexpr const char* minusSign = "−";

inline std::string WithoutMarkup(std::string text) {
  for (size_t tag = text.find('<'); tag != std::string::npos; tag = text.find('<'))
    text.erase(tag, text.find('>', tag) - tag + 1);
  return text;
}

// Reads the first number in the text.
inline Figure ReadFigure(const std::string& label) {
  const std::string text = WithoutMarkup(label);
  const size_t begin = text.find_first_of("0123456789");
  if (begin == std::string::npos) throw std::runtime_error("No number in \"" + text + "\"");
  const std::string before = text.substr(0, begin), number = text.substr(begin);
  const bool isLess = before.find(minusSign) != std::string::npos;

  size_t length = 0;
  const double value = std::stod(number, &length);
  const size_t point = number.substr(0, length).find('.');
  const int places = point == std::string::npos ? 0 : static_cast<int>(length - point) - 1;
  double unit = 1;
  for (const auto& [sign, size] : {std::pair{'K', 1e3}, {'M', 1e6}, {'B', 1e9}, {'%', .01}})
    if (length < number.size() && number[length] == sign) unit = size;
  return {(isLess ? -value : value) * unit, unit * std::pow(10, -places),
          isLess || before.find('+') != std::string::npos};
}

#pragma once
#include <string>

// How numbers are shown wherever the player meets them: short, and never more than there is.
namespace presentation::NumberFormatter {

std::string Format(float number);  // 12.5, 999, 1.2K, 123K, 4M
inline std::string Format(int number) {
  return Format(static_cast<float>(number));
}
std::string FormatPercent(float share);     // 25%
std::string Localised(std::string number);  // with the decimal point of the player's language
// How much better or worse, in the colours for that: +86, −12, 0.
std::string GetFormattedModifier(float difference);
float Difference(float value, float compared);  // of what is shown: from 172.7 to 199.3 it is 27

}  // namespace presentation::NumberFormatter

#pragma once
#include <string>

// How numbers are shown everywhere in the game: short, and never rounded up, except for percentages.
namespace presentation::NumberFormatter {

constexpr float firstShortened = 10'000;  // smaller numbers are written in full
std::string Format(float number);         // 12.5, 1234, 12.3K, 123K, 4M
inline std::string Format(int number) {
  return Format(static_cast<float>(number));
}
std::string FormatPercent(float fraction);  // 25%, 0.4%
std::string Localised(std::string number);  // with the decimal point of the player's language
// 4.99 bones, for "USD". The term "currency_..." is the name of the currency.
std::string FormatMoney(double amount, const std::string& currency);
// A difference with its sign, in the colour for better or worse: +86, −12, 0.
std::string GetFormattedModifier(float difference);
// The difference between two numbers after their decimal places are cut off as in Format(): 27 for 199.3 and 172.7.
// Both get the places of the larger one.
float Difference(float value, float compared);

}  // namespace presentation::NumberFormatter

#pragma once
#include <string>

// How numbers are shown wherever the player meets them: short, and never more than there is.
namespace ui::NumberFormatter {

std::string Format(float number);  // 12.5, 999, 1.2K, 123K, 4M

}  // namespace ui::NumberFormatter

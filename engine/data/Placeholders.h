#pragma once
#include <map>
#include <string>

namespace engine {

// The values of placeholders by their name: "0" for {0}, "LEVEL" for {LEVEL}.
using PlaceholderValues = std::map<std::string, std::string, std::less<>>;

// Replaces the placeholders in a text. {0:point|points} picks the plural form for a number. Each language lists the
// forms it needs: two as in English (1, others) or three as in Russian (1 and 21, 2 to 4, others). If any value is
// missing, the whole text is returned unchanged.
std::string FillPlaceholders(const std::string& text, const PlaceholderValues& values);

}  // namespace engine

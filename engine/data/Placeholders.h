#pragma once
#include <map>
#include <string>

namespace engine {

// What stands in a text for the places that name it: {0} or {LEVEL}.
using PlaceholderValues = std::map<std::string, std::string, std::less<>>;

// The text with its values. {0:point|points} is the word for that many; each language lists the forms that it has: two
// like English (1, others) or three like Russian (1 and 21, 2 to 4, others). A text that asks for a value which is not
// there stays as it stands.
std::string Filled(const std::string& text, const PlaceholderValues& values);

}  // namespace engine

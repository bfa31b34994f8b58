/*
 * Copies a text piece by piece and puts a value in place of each placeholder in braces. If a
 * placeholder has a colon, plural forms follow it, and FormFor picks one of them by the value.
 */
#include "engine/data/Placeholders.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

// Abbreviated amounts such as 1.2K use the last form.
size_t FormFor(std::string_view number, size_t forms) {
  const bool isWhole = !number.empty() && number.find_first_not_of("0123456789") == std::string_view::npos;
  if (!isWhole || forms < 3) return number == "1" ? 0 : forms - 1;
  // The numbers from 11 to 14 take the last form despite their last digit: 12 gives 2, while 22
  // gives 1 and 21 gives 0.
  const bool isTeen = number.size() > 1 && number[number.size() - 2] == '1';
  const char last = number.back();
  if (isTeen || last == '0' || last > '4') return 2;
  return last == '1' ? 0 : 1;
}

}  // namespace

std::string FillPlaceholders(const std::string& text, const PlaceholderValues& values) {
  std::string filled;
  size_t next = 0;
  for (size_t open; (open = text.find('{', next)) != std::string::npos;) {
    const size_t close = text.find('}', open);
    // A brace that is never closed stays in the text, with everything after it.
    if (close == std::string::npos) break;
    const std::string_view placeholder = std::string_view(text).substr(open + 1, close - open - 1);
    const size_t colon = placeholder.find(':');
    const auto value = values.find(placeholder.substr(0, colon));
    if (value == values.end()) return text;

    filled.append(text, next, open - next);
    if (colon == std::string_view::npos) {
      filled += value->second;
    } else {
      // Inserts only the chosen form, not the number: "{0} {0:point|points}" with the value 5
      // becomes "5 points".
      const auto forms = Split(placeholder.substr(colon + 1), '|');
      filled += forms[FormFor(value->second, forms.size())];
    }
    next = close + 1;
  }
  return filled.append(text, next);
}

}  // namespace engine

#pragma once
#include <fmt/format.h>

#include <string>

#include "engine/core/Event.h"
#include "engine/data/Placeholders.h"
#include "engine/data/Terms.h"

namespace engine {

// The text of a term in the player's language. A missing term returns its own name, so that no label is ever empty.
std::string Translate(const std::string& term);
// Also fills in the placeholders {0}, {1} and so on.
template <class... Values>
std::string Translate(const std::string& term, const Values&... values) {
  PlaceholderValues named;
  int number = 0;
  (named.emplace(std::to_string(number++), fmt::to_string(values)), ...);
  return FillPlaceholders(Translate(term), named);
}
bool HasTerm(const std::string& term);

void SetLanguage(Terms terms);  // the default is English
Event<>& OnLanguageChanged();   // listeners must refresh all text on screen

}  // namespace engine

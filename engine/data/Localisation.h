#pragma once
#include <fmt/format.h>

#include <string>

#include "engine/core/Event.h"
#include "engine/data/Placeholders.h"
#include "engine/data/Terms.h"

namespace engine {

// The text of a term in the player's language. A missing term gives itself, so that nothing is ever empty.
std::string Translate(const std::string& term);
// With values for {0}, {1} and so on.
template <class... Values>
std::string Translate(const std::string& term, const Values&... values) {
  PlaceholderValues named;
  int number = 0;
  (named.emplace(std::to_string(number++), fmt::to_string(values)), ...);
  return Filled(Translate(term), named);
}
bool HasTerm(const std::string& term);

void SetLanguage(Terms terms);  // English until then
Event<>& OnLanguageChanged();   // everything that is read is written anew

}  // namespace engine

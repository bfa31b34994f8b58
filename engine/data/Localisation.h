#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/data/Terms.h"

namespace engine {

// The text of a term in the player's language. A missing term gives itself, so that nothing is ever empty.
std::string Translate(const std::string& term);
bool HasTerm(const std::string& term);

void SetLanguage(Terms terms);  // English until then
Event<>& OnLanguageChanged();   // everything that is read is written anew

}  // namespace engine

/*
 * Looks up texts in a single table for the current language. Translate and HasTerm load the
 * English one on first use if SetLanguage hasn't been called before.
 */
#include "engine/data/Localisation.h"

#include "engine/data/Folders.h"

namespace engine {

namespace {

std::optional<Terms> current;  // English until SetLanguage is called

const Terms& CurrentTerms() {
  if (!current) current = ReadTerms(ContentFolder() / "terms/English");
  return *current;
}

}  // namespace

std::string Translate(const std::string& term) {
  const auto found = CurrentTerms().find(term);
  return found == CurrentTerms().end() ? term : found->second;
}

bool HasTerm(const std::string& term) {
  return CurrentTerms().contains(term);
}

void SetLanguage(Terms terms) {
  current = std::move(terms);
  // Raised after the terms are replaced, so that listeners calling Translate already get the new
  // language.
  OnLanguageChanged().RaiseSafely();
}

Event<>& OnLanguageChanged() {
  static Event<> event;
  return event;
}

}  // namespace engine

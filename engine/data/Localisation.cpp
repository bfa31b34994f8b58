#include "engine/data/Localisation.h"

#include "engine/data/Folders.h"
#include "engine/data/Terms.h"

namespace engine {

namespace {

const Terms& CurrentTerms() {
  static const Terms terms = ReadTerms(ContentFolder() / "terms/English");
  return terms;
}

}  // namespace

std::string Translate(const std::string& term) {
  const auto found = CurrentTerms().find(term);
  return found == CurrentTerms().end() ? term : found->second;
}

bool HasTerm(const std::string& term) {
  return CurrentTerms().contains(term);
}

}  // namespace engine

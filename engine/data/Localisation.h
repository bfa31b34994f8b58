#pragma once
#include <string>

namespace engine {

// The text of a term in the player's language. A missing term gives itself, so that nothing is ever empty.
std::string Translate(const std::string& term);
bool HasTerm(const std::string& term);

}  // namespace engine

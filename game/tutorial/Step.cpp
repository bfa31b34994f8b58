/*
 * Looks up a step's position in the list by its name; the first match counts, and an unknown name
 * throws.
 */
#include "game/tutorial/Step.h"

#include <algorithm>
#include <stdexcept>

namespace tutorial {

size_t IndexOf(std::string_view name, const std::vector<Step>& steps) {
  const auto found = std::ranges::find(steps, name, &Step::name);
  if (found == steps.end()) throw std::logic_error("Unknown tutorial step " + std::string(name));
  return static_cast<size_t>(found - steps.begin());
}

}  // namespace tutorial

/*
 * Compares names character by character, stepping over underscores and folding only ASCII
 * capitals, so "MAX_SPEED" matches "maxSpeed".
 */
#include "engine/core/Enumeration.h"

namespace engine::detail {

static char Lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

bool SameName(std::string_view a, std::string_view b) {
  size_t i = 0, k = 0;
  while (true) {
    while (i < a.size() && a[i] == '_') ++i;
    while (k < b.size() && b[k] == '_') ++k;
    // Trailing underscores are already skipped, so equal names end together.
    if (i == a.size() || k == b.size()) return i == a.size() && k == b.size();
    if (Lower(a[i++]) != Lower(b[k++])) return false;
  }
}

}  // namespace engine::detail

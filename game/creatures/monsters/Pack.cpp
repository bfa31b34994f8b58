/*
 * Alerts the living members of a pack, and tells whether any other is still available.
 */
#include "game/creatures/monsters/Pack.h"

#include <algorithm>

#include "game/creatures/monsters/Hunter.h"

namespace creatures {

void Pack::Alarm() const {
  for (const auto& monster : members) {
    if (monster && monster->IsAlive()) monster->NoticeHero();
  }
}

bool Pack::IsLast(const Hunter& monster) const {
  // Also true if the monster has no companions at all.
  return std::ranges::none_of(members,
                              [&](const auto& other) { return other && other != &monster && other->IsAvailable(); });
}

}  // namespace creatures

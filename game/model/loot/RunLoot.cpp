/*
 * Splits the monsters of a tower floor into groups by dealing them out in turn, so that each type
 * is spread over the groups.
 */
#include "game/model/loot/RunLoot.h"

#include "game/config/Locations.h"

namespace model {

std::vector<config::MonsterType> RunLoot::GetGroupsOfMonstersForTower(const config::TowerLocation& floor, int groups) {
  std::vector<config::MonsterType> all, grouped;
  for (auto [type, amount] : floor.MonsterAmounts) all.insert(all.end(), static_cast<size_t>(amount), type);
  for (size_t group = 0; group < static_cast<size_t>(groups); ++group) {
    // Takes every monster whose turn falls to this group. With A, A, A, B, B and two groups, the
    // first gets A, A, B and the second A, B.
    for (size_t i = group; i < all.size(); i += static_cast<size_t>(groups)) grouped.push_back(all[i]);
  }
  return grouped;
}

}  // namespace model

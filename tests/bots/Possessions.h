/*
 * Counts belongings into a map from kind to amount. The account's overload adds up the hero's
 * overload over its heroes and puts the crystals on top.
 */
#pragma once
#include <map>
#include <string>

#include "game/model/account/Account.h"

// Everything a hero owns, by the names that analytics uses.
inline std::map<std::string, int> PossessionsOf(const model::Hero& hero) {
  std::map<std::string, int> possessions{{"gold", hero.Gold()}, {"skill_point", hero.SkillPoints()}};
  const auto add = [&](const std::string& kind, int amount) { possessions[kind] += amount; };
  for (const auto& gear : hero.inventory.Gears()) add(gear->TypeID(), 1);
  for (const model::Bag* bag : {&hero.resources, &hero.consumables}) {
    // Expects a stackable item in each cell; the cast to a reference throws std::bad_cast for
    // another type.
    for (const auto& cell : bag->Cells())
      add(cell->Held()->TypeID(), dynamic_cast<const model::Stackable&>(*cell->Held()).Quantity());
  }
  // Worn gear is counted under the same key as carried gear, so putting an item on doesn't change
  // the total.
  for (const auto& [type, slot] : hero.equipment.Cells()) {
    if (slot.Held()) add(slot.Held()->TypeID(), 1);
    for (const model::Socket& socket : slot.sockets) {
      if (const auto& gem = socket.socketedStone.Value()) add(gem->TypeID(), 1);
    }
  }
  return possessions;
}

// The same for a whole account.
inline std::map<std::string, int> PossessionsOf(const model::Account& account) {
  std::map<std::string, int> possessions{{"crystals", account.Crystals()}};
  for (const auto& hero : account.Heroes())
    for (const auto& [kind, amount] : PossessionsOf(*hero)) possessions[kind] += amount;
  // After this, a missing kind means that none is owned.
  std::erase_if(possessions, [](const auto& entry) { return entry.second == 0; });
  return possessions;
}

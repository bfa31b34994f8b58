/*
 * Looks up gear bases, falling back to the closest level that has rows.
 */
#include "game/config/StuffManager.h"

#include <cstdlib>

namespace config {

const GearBase& StuffManager::GetGearBase(GearTypeEnum type, int level) const {
  level = ClampLevel(level);
  if (const auto* slots = stuff.GearBases.Find(level)) return slots->At(type);

  const By<GearTypeEnum, GearBase>* nearest = nullptr;
  int distance = 0;
  for (const auto& [other, slots] : stuff.GearBases) {
    // On a tie the level visited first stays: for 15 with rows at 10 and then 20, it is 10.
    if (nearest && std::abs(other - level) >= distance) continue;
    nearest = &slots;
    distance = std::abs(other - level);
  }
  if (!nearest) throw std::runtime_error(fmt::format("Couldn't find any suitable gear base around level {}.", level));
  return nearest->At(type);
}

}  // namespace config

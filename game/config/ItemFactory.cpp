#include "game/config/ItemFactory.h"

#include <cstdlib>

#include "game/config/StuffManager.h"

namespace config {

int ItemFactory::ClampItemLevel(int level) const {
  return std::max(stuff.Levels.Clamp(level), 1);
}

model::Tier ItemFactory::GetTier(PlayerClass playerClass, PlayerSex playerSex, GearTypeEnum type, int itemLevel,
                                 bool isSpecial) const {
  const int level = isSpecial ? itemLevel : ClampItemLevel(itemLevel);
  const EquipmentTiersMap* nearest = nullptr;
  for (const auto& [id, row] : stuff.Equipments) {
    if (row.Type != type || row.IsSpecial != isSpecial) continue;
    if (!Includes(row.PlayerClass, playerClass) || !Includes(row.PlayerSex, playerSex)) continue;
    if (!nearest || std::abs(row.ItemLvl - level) < std::abs(nearest->ItemLvl - level)) nearest = &row;
  }
  if (!nearest) throw std::runtime_error("Cannot find tier");
  return {nearest->Id, nearest->Tier, nearest->Subtier, nearest->NameKey, nearest->DropModel};
}

model::Parameter ParameterFactory::GetImplicitParameter(GearTypeEnum gearType, RarityEnum rarity, int level) const {
  const StuffManager manager(stuff);
  const GearBase& base = manager.GetGearBase(gearType, level);
  return {base.ImplicitParameterType, manager.GetImplicitParameterPenalty(rarity) * base.ParameterValue};
}

}  // namespace config

#pragma once
#include "game/config/StuffTables.h"
#include "game/model/Gear.h"

namespace config {

// Makes every item that the game hands out.
class ItemFactory {
 public:
  explicit ItemFactory(const StuffTables& stuff) : stuff(stuff) {}

  int ClampItemLevel(int level) const;
  // The make that fits class, sex and slot, at the item level or as near as there is one.
  model::Tier GetTier(PlayerClass playerClass, PlayerSex playerSex, GearTypeEnum type, int itemLevel,
                      bool isSpecial) const;

 private:
  const StuffTables& stuff;
};

class ParameterFactory {
 public:
  explicit ParameterFactory(const StuffTables& stuff) : stuff(stuff) {}

  // What all gear of a slot has, whatever its attributes.
  model::Parameter GetImplicitParameter(GearTypeEnum gearType, RarityEnum rarity, int level) const;

 private:
  const StuffTables& stuff;
};

}  // namespace config

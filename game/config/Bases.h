#pragma once
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"

// Base values for generating gear and monsters.
namespace config {

// Base values of gear for one slot and item level.
struct GearBase {
  GearTypeEnum Type{};
  ParameterEnum ImplicitParameterType{};
  float ParameterValue = 0;  // before the rarity multiplier
  float AttributeValue = 0;  // points to share among the item's attributes
};

struct EnchantmentBase {
  GearTypeEnum ItemType{};
  config::DamageType DamageType{};
  AttributeEnum Attribute{};
  ParameterEnum Parameter{};
};

// Base stats of a monster type at one level, before the multipliers of the specific monster.
struct MonsterBase {
  MonsterType Type{};
  float DamagePerSecond = 0, Life = 0, Experience = 0;
};

}  // namespace config

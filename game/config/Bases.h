#pragma once
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"

// Base values for generating gear and monsters.
namespace config {

// Base values of gear for one slot and item level.
struct GearBase {
  GearTypeEnum type{};
  ParameterEnum implicitParameterType{};
  float parameterValue = 0;  // before the rarity multiplier
  float attributeValue = 0;  // points to share among the item's attributes
};

struct EnchantmentBase {
  GearTypeEnum itemType{};
  DamageType damageType{};
  AttributeEnum attribute{};
  ParameterEnum parameter{};
};

// Base stats of a monster type at one level, before the multipliers of the specific monster.
struct MonsterBase {
  MonsterType type{};
  float damagePerSecond = 0, life = 0, experience = 0;
};

}  // namespace config

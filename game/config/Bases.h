#pragma once
#include "game/config/DamageType.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"
#include "game/config/Parameters.h"

// The plain values from which gear and monsters are made.
namespace config {

// Of a slot at an item level.
struct GearBase {
  GearTypeEnum Type{};
  ParameterEnum ImplicitParameterType{};
  float ParameterValue = 0;  // before the rarity
  float AttributeValue = 0;  // of one point
};

struct EnchantmentBase {
  GearTypeEnum ItemType{};
  config::DamageType DamageType{};
  AttributeEnum Attribute{};
  ParameterEnum Parameter{};
};

// Of a type at a level, before the single monster's multipliers.
struct MonsterBase {
  MonsterType Type{};
  float DamagePerSecond = 0, Life = 0, Experience = 0;
};

}  // namespace config

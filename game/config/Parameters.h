#pragma once

// What heroes, monsters and gear are measured by. Attributes are raised by levels, gear and gems; each gives
// parameters, and those decide the fight.
namespace config {

enum class AttributeEnum { Strength, Dexterity, Intelligence, Endurance };

enum class ParameterEnum {
  Life,
  LifeLeach,
  LifeRegeneration,
  Resilience,
  PhysicalResistance,
  MagicResistance,
  EffectResistance,
  Armour,
  Evasion,
  Haste,
  Accuracy,
  AttackSpeed,
  CriticalStrikeChance,
  CriticalStrikeMultiplier,
  DamagePerSecond,
  AbilityPower,
  CooldownReduction,
  Reflection,
  ArmorPenetration,
  PhysicalResistancePenetration,
  MagicResistancePenetration,
  GoldQuantity,
  GearQuantity,
  MoreExperience
};

// Numeric ones count as they are, the others are shares with a cap.
enum class ParameterTypeEnum { Numeric, Additive, Composite };
// The part of the hero's power in which a parameter counts.
enum class PowerTypeEnum { None, Attack, Defence, Ability };

}  // namespace config

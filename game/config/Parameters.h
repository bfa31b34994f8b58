#pragma once

// The stats of heroes, monsters and gear. Levels, gear and gems raise attributes. Attributes in turn raise parameters,
// which are what combat uses.
namespace config {

// Saves contain these numbers, so only add new members at the end.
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

// Numeric parameters are used as they are. The others are fractions with a cap. Composite ones are first divided by the
// maximum for a level (see ParameterMaxRow).
enum class ParameterTypeEnum { Numeric, Additive, Composite };
// The part of the hero's power that a parameter counts towards.
enum class PowerTypeEnum { None, Attack, Defence, Ability };

}  // namespace config

#pragma once
#include "engine/core/Enumeration.h"

// How attacks and skills work.
namespace config {

// Start, During and End say when a leap or dash hits.
enum class SkillClassEnum {
  LeapStart,
  LeapDuring,
  LeapEnd,
  DashStart,
  DashDuring,
  DashEnd,
  MeleeInstant,
  MeleeFreeMovement,
  MeleeAura,
  RangeInstant,
  RangeAura,
  NoDamage
};

// Up to MoreExperience, each changes the parameter of the same name.
enum class SkillEffectType {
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
  MoreExperience,
  Stun,
  StunImmunity,
  KnockBack,
  DamageOverTime,
  MovementSpeed
};

// The shape of the area that is hit; some have two names. In the tables, AreaParam0 to 2 are the radius of a circle,
// the radius and angle of a sector, or both widths and the length of a trapezium.
enum class AreaTypeEnum {
  Dot = 0,
  Point = 0,
  Circular = 1,
  Circle = 1,
  Sector = 2,
  Trapezium = 3,
  PolygonArea = 4,
  RectangularArea = 5
};

// Attacks chain into a combo when one ends in the pose that the next one starts from. A combo consists of a Static
// attack, an Inact attack and then Act attacks. The other types aren't used.
enum class ComboType { Static, Dynamic, Inact, Act, Actout };
enum class ComboPose { Free = -1, Left, Right };

// Where a projectile spawns.
enum class ProjectileTargetingEnum { FromSender, AboveSender, AboveTarget, NotAssigned };

}  // namespace config

template <>
struct engine::MemberTable<config::AreaTypeEnum> {
  using enum config::AreaTypeEnum;
  static constexpr Member<config::AreaTypeEnum> members[] = {
      {"Dot", Dot},       {"Point", Point},         {"Circular", Circular},       {"Circle", Circle},
      {"Sector", Sector}, {"Trapezium", Trapezium}, {"PolygonArea", PolygonArea}, {"RectangularArea", RectangularArea}};
};

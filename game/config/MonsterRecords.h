#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/GearType.h"
#include "game/config/MonsterType.h"

namespace config {

// The stats of a monster from a given level on. All rows of a monster are adjacent and in ascending order of level.
struct MonsterParametersRow {
  std::string Id;
  int Level = 0;
  MonsterType Type{};
  MonsterClass Class{};
  float DamageMultiplier = 0, LifeMultiplier = 0, ExperienceMultiplier = 0, LifeRegenerationPerSecond = 0;
  float PhysicalDamageResistance = 0, FireDamageResistance = 0, WaterDamageResistance = 0;
  float EarthDamageResistance = 0, AirDamageResistance = 0, CriticalStrikeChance = 0;
  float CriticalStrikeMultiplier = 0, AttackSpeed = 0, MoveSpeed = 0, VisionRange = 0, Radius = 0, MinScale = 0;
  float MaxScale = 0;
  bool CanBePushed = false;
  DamageSfxEnum SendSfx{}, ReceiveSfx{};  // materials of its weapon and its body, for the sounds of hits
  std::string SfxID, ResourcesPath;
  MEMBERS(Id, Level, Type, Class, DamageMultiplier, LifeMultiplier, ExperienceMultiplier, LifeRegenerationPerSecond,
          PhysicalDamageResistance, FireDamageResistance, WaterDamageResistance, EarthDamageResistance,
          AirDamageResistance, CriticalStrikeChance, CriticalStrikeMultiplier, AttackSpeed, MoveSpeed, VisionRange,
          Radius, MinScale, MaxScale, CanBePushed, SendSfx, ReceiveSfx, SfxID, ResourcesPath)
};

// Base stats of a monster type at one level, before the multipliers of the specific monster.
struct MonsterBaseParametersRow {
  int Level = 0;
  MonsterType Type{};
  float Life = 0, DamagePerSecond = 0, Experience = 0;
  MEMBERS(Level, Type, Life, DamagePerSecond, Experience)
};

// What turns a monster of this level into an elite. Every value except the level is a multiplier.
struct EliteMonstersMultipliersRow {
  int Level = 0;
  float DamageMultiplier = 0, LifeMultiplier = 0, ExperienceMultiplier = 0, LifeRegenerationPerSecond = 0;
  float PhysicalDamageResistance = 0, FireDamageResistance = 0, WaterDamageResistance = 0;
  float EarthDamageResistance = 0, AirDamageResistance = 0, CriticalStrikeChance = 0;
  float CriticalStrikeMultiplier = 0, AttackSpeedMultiplier = 0, MoveSpeedMultiplier = 0, ScaleMultiplier = 0;
  MEMBERS(Level, DamageMultiplier, LifeMultiplier, ExperienceMultiplier, LifeRegenerationPerSecond,
          PhysicalDamageResistance, FireDamageResistance, WaterDamageResistance, EarthDamageResistance,
          AirDamageResistance, CriticalStrikeChance, CriticalStrikeMultiplier, AttackSpeedMultiplier,
          MoveSpeedMultiplier, ScaleMultiplier)
};

// How many monsters of each type form a pack. Tank is the same as Heavy.
struct MobPackGenerationRow {
  int PackNumber = 0, Meele = 0, Range = 0, Tank = 0, Zerg = 0;
  MEMBERS(PackNumber, Meele, Range, Tank, Zerg)
};

}  // namespace config

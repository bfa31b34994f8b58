#pragma once
#include <string>

#include "engine/core/Record.h"
#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"

namespace config {

// A playable hero; one row per class.
struct PlayerParametersRow {
  std::string Id;
  float CriticalStrikeMultiplier = 0;
  PlayerClass Class{};
  PlayerSex Sex{};
  PlayerAvailability Availability{};
  float Radius = 0, VisionRange = 0, MoveSpeed = 0;
  std::string ResourcesPath;
  MEMBERS(Id, CriticalStrikeMultiplier, Class, Sex, Availability, Radius, VisionRange, MoveSpeed, ResourcesPath)
};

// A hero's attributes without gear.
struct AttributesBaseRow {
  int Level = 0;
  PlayerClass Class{};
  float Strength = 0, Endurance = 0, Intelligence = 0, Dexterity = 0;
  MEMBERS(Level, Class, Strength, Endurance, Intelligence, Dexterity)
};

// The total experience at which a level begins. Rows are in ascending order of both. MaxExpPerMin isn't used by the
// game.
struct LevelingRow {
  int Level = 0;
  float Total = 0, MaxExpPerMin = 0;
  MEMBERS(Level, Total, MaxExpPerMin)
};

// How much a parameter counts towards the hero's power.
struct PlayerPowerRow {
  ParameterEnum Parameter{};
  PowerTypeEnum Type{};
  float Multiplier = 0;
  MEMBERS(Parameter, Type, Multiplier)
};

// How much one point of an attribute adds to a parameter.
struct LinkedModsRow {
  ParameterEnum Parameter{};
  AttributeEnum Attribute{};
  float Multiplier = 0;
  MEMBERS(Parameter, Attribute, Multiplier)
};

struct ParameterInfosRow {
  ParameterEnum Parameter{};
  std::string LocaleID;
  ParameterTypeEnum Type{};
  MEMBERS(Parameter, LocaleID, Type)
};

// For each composite parameter, the value that counts as 100%. Level is that of the hero or, for monsters, of the
// location.
struct ParameterMaxRow {
  int Level = 0;
  float Evasion = 0, CriticalStrikeChance = 0, MagicResistance = 0, PhysicalResistance = 0, Accuracy = 0;
  float Resilience = 0, CooldownReduction = 0, AbilityPower = 0, Haste = 0, Armour = 0;
  MEMBERS(Level, Evasion, CriticalStrikeChance, MagicResistance, PhysicalResistance, Accuracy, Resilience,
          CooldownReduction, AbilityPower, Haste, Armour)
};

// The cap of a parameter in percent; 0 means 90. Parameters without a row have no cap.
struct ParameterPercentMaxRow {
  ParameterEnum Parameter{};
  float Value = 0;
  MEMBERS(Parameter, Value)
};

struct CompanionsRow {
  std::string ID;
  MEMBERS(ID)
};

// A bonus that a companion gives to one of its hero's parameters.
struct CompanionBuffsRow {
  std::string CompanionID, ID;
  ParameterEnum Type{};
  float Value = 0;
  MEMBERS(CompanionID, ID, Type, Value)
};

}  // namespace config

#pragma once
#include "engine/core/OrderedMap.h"
#include "game/combat/Creature.h"
#include "game/config/HeroRecords.h"
#include "game/config/PlayerClass.h"

namespace combat {

// The tables that a hero's stats depend on.
struct HeroTables {
  const engine::OrderedMap<std::string, std::vector<config::CompanionBuffsMap>>& CompanionBuffs;  // by companion ID
  const engine::OrderedMap<config::ParameterEnum, config::PlayerPowerMap>& PlayerPower;
};

// The stats of a hero, or of an arena opponent, who is built like one.
class PlayerModel : public Creature {
 public:
  explicit PlayerModel(HeroTables tables) : tables(tables) {}

  config::PlayerClass Class{};
  config::PlayerSex Sex{};
  std::string CompanionID;  // the companion whose bonuses apply; empty for none

  void SetLevel(int level);
  void SetCompanion(std::string companionID);
  void OnLevelEnter(int locationLevel);  // call when a location is entered
  void OnLevelExit() { OnLevelEnter(-1); }

  void UpdateValues() override;
  float GetParameterFlatValue(ParameterEnum type, int level) const override;
  float GetParameterResultValue(const Parameter& parameter, int level) const override;

  float GetExpMultiplier() const { return 1 + Flat(ParameterEnum::MoreExperience); }
  float GetGoldDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GoldQuantity); }
  float GetGearDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GearQuantity); }

  // For CreatureFactory
  void AddAttributeBaseValue(AttributeEnum type, int level, float value);
  void AddCriticalMultiplierParameter(float value);
  void AddModLink(ParameterEnum parameter, AttributeEnum attribute, float multiplier);

  // For the UI
  float GetLifeRegenerationPercents() const;  // fraction of the maximum life per second
  float GetDamagePerSecond() const { return Flat(ParameterEnum::DamagePerSecond); }
  float GetSkillDamage(float baseDamage) const;  // before critical hits and the target's defences
  float GetPowerValue() const;
  float GetPowerValue(config::PowerTypeEnum type) const;
  engine::Event<> OnValuesUpdated;

 protected:
  float SkillDamage(const Payload& payload, float duration) const override;

 private:
  float GetCompanionBuffValue(ParameterEnum type) const;

  HeroTables tables;
};

}  // namespace combat

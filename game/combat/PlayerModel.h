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

// The stats of a hero, or of an arena opponent, who is built like one. They follow the rules of Creature, with two
// additions: a companion raises some parameters, and all parameters together are summed up as the hero's power.
//
// As explained there, `Flat` returns the amount of a parameter, and `Result` what it is worth in a fight.
class PlayerModel : public Creature {
 public:
  explicit PlayerModel(HeroTables tables) : tables(tables) {}

  config::PlayerClass Class{};
  config::PlayerSex Sex{};
  std::string CompanionID;  // the companion whose bonuses apply; empty for none

  void SetLevel(int level);                    // the life that the new level adds also heals a wounded hero
  void SetCompanion(std::string companionID);  // keeps the percentage of life, as a change of gear does
  void EnterDungeon(int dungeonLevel);         // call it at the start of each run, and when the hero is resurrected
  void LeaveDungeon();

  void UpdateValues() override;
  engine::Event<> OnValuesUpdated;

  // Factors for the rewards of a fight. They have no cap, unlike result values.
  float GetExpMultiplier() const { return 1 + Flat(ParameterEnum::MoreExperience); }
  float GetGoldDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GoldQuantity); }
  float GetGearDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GearQuantity); }

  // Shown on screens
  float GetLifeRegenerationPercents() const;  // life per second as a fraction of the maximum life: 0.02 means 2%
  float GetDamagePerSecond() const { return Flat(ParameterEnum::DamagePerSecond); }
  float GetSkillDamage(float baseDamage) const;           // before critical hits and the target's defences
  float GetPowerValue() const;                            // the total power
  float GetPowerValue(config::PowerTypeEnum type) const;  // the power in attack, defence or abilities

  // For CreatureFactory
  void AddAttributeBaseValue(AttributeEnum type, int level, float value);
  void AddCriticalMultiplierParameter(float value);
  void AddModLink(ParameterEnum parameter, AttributeEnum attribute, float multiplier);

 protected:
  float GetParameterFlatValue(ParameterEnum type) const override;
  float SkillDamage(const Payload& payload, float duration) const override;

 private:
  float GetCompanionBuffValue(ParameterEnum type) const;

  HeroTables tables;
};

}  // namespace combat

#pragma once
#include "engine/core/OrderedMap.h"
#include "game/combat/Creature.h"
#include "game/config/HeroRecords.h"
#include "game/config/PlayerClass.h"

namespace combat {

// What the tables add to a hero's numbers.
struct HeroTables {
  const engine::OrderedMap<std::string, std::vector<config::CompanionBuffsMap>>& CompanionBuffs;  // by companion
  const engine::OrderedMap<config::ParameterEnum, config::PlayerPowerMap>& PlayerPower;
};

// The numbers of a hero, and of an opponent in the arena, who is made like one.
class PlayerModel : public Creature {
 public:
  explicit PlayerModel(HeroTables tables) : tables(tables) {}

  config::PlayerClass Class{};
  config::PlayerSex Sex{};
  std::string CompanionID;  // of the companion whose gifts count; empty for none

  void SetLevel(int level);
  void SetCompanion(std::string companionID);
  void OnLevelEnter(int locationLevel);
  void OnLevelExit() { OnLevelEnter(-1); }

  void UpdateValues() override;
  float GetParameterFlatValue(ParameterEnum type, int level) const override;
  float GetParameterResultValue(const Parameter& parameter, int level) const override;

  float GetExpMultiplier() const { return 1 + Flat(ParameterEnum::MoreExperience); }
  float GetGoldDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GoldQuantity); }
  float GetGearDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GearQuantity); }

  // For who makes it
  void AddAttributeBaseValue(AttributeEnum type, int level, float value);
  void AddCriticalMultiplierParameter(float value);
  void AddModLink(ParameterEnum parameter, AttributeEnum attribute, float multiplier);

  // What the screens show
  float GetLifeRegenerationPercents() const;
  float GetDamagePerSecond() const { return Flat(ParameterEnum::DamagePerSecond); }
  float GetSkillDamage(float baseDamage) const;  // before a critical hit and the defence of whom it strikes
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

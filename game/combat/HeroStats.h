#pragma once
#include "engine/core/OrderedMap.h"
#include "game/combat/CreatureStats.h"
#include "game/config/PlayerClass.h"

namespace config {
struct CompanionBuffsRow;
struct PlayerPowerRow;
}  // namespace config
namespace model {
struct LootRecipient;
}

namespace combat {

// The tables that a hero's stats depend on.
struct HeroTables {
  const engine::OrderedMap<std::string, std::vector<config::CompanionBuffsRow>>& companionBuffs;  // by companion ID
  const engine::OrderedMap<config::ParameterEnum, config::PlayerPowerRow>& playerPower;
};

// The stats of a hero, or of an arena opponent, who is built like one. They follow the rules of Creature, with two
// additions: a companion raises some parameters, and all parameters together are summed up as the hero's power.
class HeroStats : public CreatureStats {
 public:
  explicit HeroStats(HeroTables tables) : tables(tables) {}

  config::PlayerClass playerClass{};
  config::PlayerSex sex{};
  std::string companionID;  // the companion whose bonuses apply; empty for none

  void SetLevel(int level);                    // keeps DamageTaken, so the hero gains all the life that the level adds
  void SetCompanion(std::string companionID);  // keeps the percentage of life, as a change of gear does

  void UpdateValues() override;
  engine::Event<> onValuesUpdated;

  // Factors for the rewards of a fight. They use flat values, which have no cap.
  float GetExpMultiplier() const { return 1 + Flat(ParameterEnum::MoreExperience); }
  float GetGoldDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GoldQuantity); }
  float GetGearDropAmountMultiplier() const { return 1 + Flat(ParameterEnum::GearQuantity); }
  model::LootRecipient LootRecipient() const;  // with these factors

  // Shown on screens
  float GetLifeRegenerationFraction() const;  // of the maximum life, per second: 0.02 means 2%
  float GetDamagePerSecond() const { return Flat(ParameterEnum::DamagePerSecond); }
  float GetSkillDamage(float baseDamage) const;           // without critical hits and the target's defences
  float GetPowerValue() const;                            // the total power
  float GetPowerValue(config::PowerTypeEnum type) const;  // the power in attack, defence or abilities

  // For StatsFactory. The game server also tries out attributes with the first one.
  void AddAttributeBaseValue(AttributeEnum type, int level, float value);
  void AddCriticalMultiplierParameter(float value);
  void AddModLink(ParameterEnum parameter, AttributeEnum attribute, float multiplier);

 protected:
  float GetParameterFlatValue(ParameterEnum type) const override;
  float SkillDamageWithoutCrit(const Payload& payload, float duration) const override;

 private:
  float GetCompanionBuffValue(ParameterEnum type) const;

  HeroTables tables;
};

}  // namespace combat

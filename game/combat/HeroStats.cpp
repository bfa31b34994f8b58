/*
 * Adds a companion's bonus, a power rating and reward factors to the general creature stats. A new
 * level or companion is stored before the values are updated, so the update already works with it.
 * The Add methods only write to the parameters and attributes, without such an update.
 */
#include "game/combat/HeroStats.h"

#include <algorithm>

#include "game/config/HeroRecords.h"
#include "game/model/loot/LootRecipient.h"

namespace combat {

void HeroStats::SetLevel(int level) {
  this->level = level;
  UpdateValues();
}

void HeroStats::SetCompanion(std::string companionID) {
  this->companionID = std::move(companionID);
  UpdateValuesKeepingLifePercentage();
}

// Listeners are told last, so they find the new values.
void HeroStats::UpdateValues() {
  CreatureStats::UpdateValues();
  onValuesUpdated.Raise();
}

// The three factors are all floats, so swapping two of them could go unnoticed.
model::LootRecipient HeroStats::LootRecipient() const {
  return {{playerClass, sex}, level, GetGearDropAmountMultiplier(), GetGoldDropAmountMultiplier(), GetExpMultiplier()};
}

// The companion's bonus is added last, so that effects don't multiply it.
float HeroStats::GetParameterFlatValue(ParameterEnum type) const {
  return CreatureStats::GetParameterFlatValue(type) + GetCompanionBuffValue(type);
}

// Only the first row for a parameter counts, and a negative bonus becomes 0.
float HeroStats::GetCompanionBuffValue(ParameterEnum type) const {
  if (companionID.empty()) return 0;
  const std::vector<config::CompanionBuffsRow>* buffs = tables.companionBuffs.Find(companionID);
  if (!buffs) return 0;
  const auto buff = std::ranges::find(*buffs, type, &config::CompanionBuffsRow::Type);
  return buff == buffs->end() ? 0 : std::max(0.0f, buff->Value);
}

// Unlike a monster's, a hero's skill does the same damage however long it takes.
float HeroStats::SkillDamageWithoutCrit(const Payload& payload, float) const {
  return GetSkillDamage(payload.baseDamage);
}

// Replaces the value for this level, so a second call doesn't add to it.
void HeroStats::AddAttributeBaseValue(AttributeEnum type, int level, float value) {
  attributes[type].baseValuesPerLevel[level] = value;
}

void HeroStats::AddCriticalMultiplierParameter(float value) {
  parameters[ParameterEnum::CriticalStrikeMultiplier].baseValue = value;
}

void HeroStats::AddModLink(ParameterEnum parameter, AttributeEnum attribute, float multiplier) {
  parameters[parameter].linkedAttribute = attribute;
  parameters[parameter].attributeMultiplier = multiplier;
}

float HeroStats::GetLifeRegenerationFraction() const {
  return MaximumLife() > 0 ? LifeRegeneration() / MaximumLife() : 0;
}

// Ability power is a fraction on top: with 0.5, a base damage of 100 becomes 150.
float HeroStats::GetSkillDamage(float baseDamage) const {
  return baseDamage * Result(ParameterEnum::AbilityPower) + baseDamage;
}

// Flat values of 10 and 20 with multipliers of 2 and 0.5 give 20 + 10 = 30.
float HeroStats::GetPowerValue() const {
  float power = 0;
  for (const auto& [parameter, weight] : tables.playerPower) power += Flat(parameter) * weight.Multiplier;
  return power;
}

float HeroStats::GetPowerValue(config::PowerTypeEnum type) const {
  float power = 0;
  for (const auto& [parameter, weight] : tables.playerPower) {
    if (weight.Type == type) power += Flat(parameter) * weight.Multiplier;
  }
  return power;
}

}  // namespace combat

/*
 * Calculates a hero's stats on top of Creature: GetParameterFlatValue adds the companion's bonus
 * to each amount, and the power score is a weighted sum of such amounts. Changing the level or the
 * companion recalculates the values at once, while the Add methods only store base values and
 * links for a later calculation. Listeners learn of a recalculation through OnValuesUpdated.
 */
#include "game/combat/PlayerModel.h"

#include <algorithm>

#include "game/config/HeroRecords.h"

namespace combat {

void PlayerModel::SetLevel(int level) {
  Level = level;
  UpdateValues();
}

void PlayerModel::SetCompanion(std::string companionID) {
  CompanionID = std::move(companionID);
  UpdateValuesKeepingLifePercentage();
}

void PlayerModel::UpdateValues() {
  Creature::UpdateValues();
  // Raised last, so that listeners read the new values.
  OnValuesUpdated.Raise();
}

// The companion's bonus is added last, so that effects don't multiply it.
float PlayerModel::GetParameterFlatValue(ParameterEnum type) const {
  return Creature::GetParameterFlatValue(type) + GetCompanionBuffValue(type);
}

// Only the first row for the parameter counts, and a negative bonus becomes 0, so a companion
// can't lower a stat.
float PlayerModel::GetCompanionBuffValue(ParameterEnum type) const {
  if (CompanionID.empty()) return 0;
  const std::vector<config::CompanionBuffsMap>* buffs = tables.CompanionBuffs.Find(CompanionID);
  if (!buffs) return 0;
  const auto buff = std::ranges::find(*buffs, type, &config::CompanionBuffsMap::Type);
  return buff == buffs->end() ? 0 : std::max(0.0f, buff->Value);
}

// Unlike a monster's, a hero's skill does the same damage however long it takes.
float PlayerModel::SkillDamageWithoutCrit(const Payload& payload, float) const {
  return GetSkillDamage(payload.BaseDamage);
}

// Replaces the value if this level already has one.
void PlayerModel::AddAttributeBaseValue(AttributeEnum type, int level, float value) {
  attributes[type].BaseValuesPerLevel[level] = value;
}

void PlayerModel::AddCriticalMultiplierParameter(float value) {
  parameters[ParameterEnum::CriticalStrikeMultiplier].BaseValue = value;
}

// A parameter has room for one link, so a second call replaces the first.
void PlayerModel::AddModLink(ParameterEnum parameter, AttributeEnum attribute, float multiplier) {
  parameters[parameter].LinkedAttribute = attribute;
  parameters[parameter].AttributeMultiplier = multiplier;
}

float PlayerModel::GetLifeRegenerationFraction() const {
  return MaximumLife() > 0 ? LifeRegeneration() / MaximumLife() : 0;
}

// Ability power is a fraction on top of the base damage: 0.5 turns 100 into 150.
float PlayerModel::GetSkillDamage(float baseDamage) const {
  return baseDamage * Result(ParameterEnum::AbilityPower) + baseDamage;
}

float PlayerModel::GetPowerValue() const {
  float power = 0;
  for (const auto& [parameter, weight] : tables.PlayerPower) power += Flat(parameter) * weight.Multiplier;
  return power;
}

float PlayerModel::GetPowerValue(config::PowerTypeEnum type) const {
  float power = 0;
  for (const auto& [parameter, weight] : tables.PlayerPower) {
    if (weight.Type == type) power += Flat(parameter) * weight.Multiplier;
  }
  return power;
}

}  // namespace combat

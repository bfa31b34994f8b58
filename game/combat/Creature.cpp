/*
 * Turns base values, gear and effects into the numbers that fights read, and uses them to deal and
 * take damage. UpdateValues stores the results, and the damage methods read them through Flat and
 * Result, so they are only as fresh as the last update. Changes of gear and effects trigger that
 * update themselves. In a fight, the attacker's SetSkillDamage or SetAttackDamage first fills in a
 * strike, and the target's GetDamageTaken then reads its damage and critical multiplier.
 */
#include "game/combat/Creature.h"

#include <algorithm>

#include "game/foundation/Log.h"
#include "game/model/items/EquipmentInfo.h"

namespace combat {

using config::ParameterTypeEnum;

Creature::Creature() {
  // UpdateValues walks over the parameters without their keys, so each must know its own type to
  // find its place among the computed values.
  for (auto [name, type] : engine::Members<ParameterEnum>()) parameters[type].Type = type;
  // GetAttackSpeedMultiplier multiplies by this parameter. With a base of 0, a creature without
  // bonuses would have a multiplier of 0.
  parameters[ParameterEnum::AttackSpeed].BaseValue = 1;
}

float Creature::GetAttackSpeedMultiplier() const {
  constexpr float highestHaste = 0.99f;  // a haste of 1 would mean a division by zero
  // A haste of 0.5 doubles the speed: 1 / (1 - 0.5) = 2. The limit of 0.99 makes 100 the highest
  // factor from haste.
  const float haste = std::min(Result(ParameterEnum::Haste), highestHaste);
  return 1 / (1 - haste) * Result(ParameterEnum::AttackSpeed);
}

void Creature::UpdateGear(const model::EquipmentInfo& worn) {
  equipment = &worn;
  UpdateValuesKeepingHealth();
}

// The old maximum must be read before UpdateValues overwrites it. With 50 damage taken, a maximum
// that grows from 200 to 300 gives 50 * 1.5 = 75. If the old maximum is 0, there is no ratio, and
// the damage stays as it is.
void Creature::UpdateValuesKeepingHealth() {
  const float oldMaximum = MaximumLife();
  UpdateValues();
  if (oldMaximum > 0) DamageTaken = DamageTaken * (MaximumLife() / oldMaximum);
}

void Creature::AddEffect(std::shared_ptr<const SkillEffect> effect) {
  effects.push_back(std::move(effect));
  UpdateValuesKeepingHealth();
}

void Creature::RemoveEffect(const SkillEffect& effect) {
  // Effects are compared by address, so an equal copy isn't found. If the same effect was added
  // twice, one call removes one entry.
  const auto found = std::ranges::find(effects, &effect, &std::shared_ptr<const SkillEffect>::get);
  if (found != effects.end()) effects.erase(found);
  UpdateValuesKeepingHealth();
}

void Creature::RemoveAllEffects() {
  effects.clear();
  UpdateValues();
}

void Creature::AddParameterMaxValues(ParameterEnum type, std::shared_ptr<const std::map<int, float>> valuesPerLevel) {
  parameters[type].MaxValuesPerLevel = std::move(valuesPerLevel);
}

void Creature::UpdateValues() {
  for (auto [name, type] : engine::Members<AttributeEnum>()) {
    AttributeValues[type].SetValue(GetAttributeValue(type, Level));
  }
  for (const Parameter& parameter : parameters) {
    // The flat value must be stored first, because GetParameterResultValue reads it back through
    // Flat.
    ParameterFlatValues[parameter.Type].SetValue(GetParameterFlatValue(parameter.Type, Level));
    ParameterResultValues[parameter.Type].SetValue(GetParameterResultValue(parameter, Level));
  }
  // Starting from 1 keeps repeated updates from piling up. Effects multiply: two of 0.5 leave a
  // quarter of the speed.
  MovementSpeedMultiplier = 1;
  for (const auto& effect : effects) {
    if (!dynamic_cast<const MovementSpeedEffect*>(effect.get())) continue;
    MovementSpeedMultiplier = MovementSpeedMultiplier * effect->Amount;
  }
}

float Creature::GetAttributeBaseValue(AttributeEnum type, int level) const {
  const auto& values = attributes[type].BaseValuesPerLevel;
  const auto found = values.find(level);
  return found == values.end() ? 0 : found->second;
}

float Creature::GetAttributeValue(AttributeEnum type, int level) const {
  float value = GetAttributeBaseValue(type, level);
  if (!equipment) return value;
  for (const auto& [slotType, slot] : equipment->Cells()) {
    value += slot.GetQualifiedAttribute(type);
  }
  return value;
}

float Creature::GetParameterFlatValue(ParameterEnum type, int level) const {
  const Parameter& parameter = parameters[type];
  float value = parameter.BaseValue;
  for (const auto& effect : effects) {
    const auto* parameterEffect = dynamic_cast<const ParameterEffect*>(effect.get());
    if (parameterEffect && parameterEffect->Type == type) value += parameterEffect->Flat;
  }
  if (equipment) {
    for (const auto& [slotType, slot] : equipment->Cells()) {
      if (slot.Held() && slot.Held()->Implicit.Type == type) value += slot.GetQualifiedImplicit();
    }
  }
  if (parameter.LinkedAttribute) {
    value += GetAttributeValue(*parameter.LinkedAttribute, level) * parameter.AttributeMultiplier;
  }
  // The multiplier comes last, so it also scales gear and attributes. Base 100, 20 from effects,
  // 30 from gear and 10 attribute points worth 2 each make 170. An effect of 1.2 turns that into
  // 204.
  return value * GetEffectMultiplier(type);
}

// Increases add up, decreases multiply.
float Creature::GetEffectMultiplier(ParameterEnum type) const {
  float sum = 0, product = 1;
  for (const auto& effect : effects) {
    const auto* parameterEffect = dynamic_cast<const ParameterEffect*>(effect.get());
    if (!parameterEffect || parameterEffect->Type != type) continue;
    // A negative amount counts as 0, so it can't turn the value negative. Example: 1.2, 1.3 and
    // 0.5 give 0.5 * (1 + 0.5) = 0.75.
    const float amount = std::max(0.0f, parameterEffect->Amount);
    if (amount > 1) sum += amount - 1;
    if (amount < 1) product *= amount;
  }
  return product * (1 + sum);
}

// Measured against the maximum for the level of the location, not for the creature's own. Heroes override this.
float Creature::GetParameterResultValue(const Parameter& parameter, int) const {
  const float value = Flat(parameter.Type);
  if (parameter.ParameterType != ParameterTypeEnum::Composite) return Capped(parameter, value);
  return Capped(parameter, FractionOfMaximum(parameter, value, std::max(LocationLevel, 1)));
}

float Creature::FractionOfMaximum(const Parameter& parameter, float value, int level) const {
  if (!parameter.MaxValuesPerLevel || parameter.MaxValuesPerLevel->empty()) return value;
  const auto& maxima = *parameter.MaxValuesPerLevel;
  auto row = maxima.find(level);
  if (row == maxima.end()) {
    // With rows for levels 1 to 50, level 60 uses row 50. For a gap inside the table, lower_bound
    // takes the next higher row. It can't reach the end, since the clamped level never exceeds the
    // last key.
    const int nearest = std::clamp(level, maxima.begin()->first, maxima.rbegin()->first);
    LOG_ERROR("{}: the table ParameterMax has no {} for level {}. Level {} is used instead.", Id,
              engine::NameOf(parameter.Type), level, nearest);
    row = maxima.lower_bound(nearest);
  }
  const float maximum = row->second;
  // With a maximum of 440, a value of 110 gives 0.25, and anything above 440 gives 1.
  return maximum > 0 ? std::min(value, maximum) / maximum : 0;
}

float Creature::Capped(const Parameter& parameter, float value) const {
  constexpr float defaultCap = 0.9f;
  if (parameter.ParameterType == ParameterTypeEnum::Numeric) return value;
  return std::min(value, parameter.MaxPercentValue > 0 ? parameter.MaxPercentValue : defaultCap);
}

std::vector<config::ParameterEnum> Creature::GetParameterLinkedToAttribute(AttributeEnum type) const {
  std::vector<ParameterEnum> linked;
  for (auto [name, parameter] : engine::Members<ParameterEnum>()) {
    if (parameters[parameter].LinkedAttribute == type) linked.push_back(parameter);
  }
  return linked;
}

// Damage

void Creature::SetSkillDamage(std::span<Strike> strikes, float duration, engine::Random& random) const {
  // Every strike rolls for itself, so one skill can mix critical and normal hits.
  for (Strike& strike : strikes) SetDamage(strike, SkillDamage(*strike.Payload, duration), random);
}

void Creature::SetAttackDamage(Strike& strike, float duration, engine::Random& random) const {
  SetDamage(strike, AttackDamage(*strike.Payload, duration), random);
}

float Creature::SkillDamage(const Payload& payload, float duration) const {
  // Base damage 0.5, duration 2 and 100 damage per second make 100. An ability power of 0.2 raises
  // this to 120.
  const float damage = payload.BaseDamage * duration * Flat(ParameterEnum::DamagePerSecond);
  return damage + damage * Result(ParameterEnum::AbilityPower);
}

float Creature::AttackDamage(const Payload&, float duration) const {
  return Flat(ParameterEnum::DamagePerSecond) * duration;
}

void Creature::SetDamage(Strike& strike, float damage, engine::Random& random) const {
  const float critBonus = Result(ParameterEnum::CriticalStrikeMultiplier);
  strike.IsCrit = random.NextDouble() < Result(ParameterEnum::CriticalStrikeChance) && critBonus > 0;
  // The multiplier is stored with the strike because GetDamageTaken divides by it when the target
  // cancels the critical hit.
  strike.CritMultiplier = strike.IsCrit ? critBonus + 1 : 1;
  strike.Damage = strike.CritMultiplier * damage;
}

float Creature::ElementResistance(config::DamageType type) const {
  switch (type) {
    case config::DamageType::Fire:
      return FireDamageResistance;
    case config::DamageType::Water:
      return WaterDamageResistance;
    case config::DamageType::Earth:
      return EarthDamageResistance;
    case config::DamageType::Air:
      return AirDamageResistance;
    default:
      return 0;
  }
}

Hit Creature::GetDamageTaken(const Strike& strike, const Creature* attacker, engine::Random& random) const {
  const config::DamageType type = strike.Payload->DamageType;
  const auto attackerResult = [&](ParameterEnum parameter) { return attacker ? attacker->Result(parameter) : 0; };

  const bool evades = random.NextDouble() < Result(ParameterEnum::Evasion);
  // Evasion 0.25 against accuracy 0.4 misses with a chance of 0.25 * 0.6 = 0.15. Without an
  // attacker, the damage always lands.
  if (evades && attacker && random.NextDouble() >= attackerResult(ParameterEnum::Accuracy)) return {};

  Hit hit{strike.Damage, strike.IsCrit, type};
  if (hit.IsCrit && random.NextDouble() < Result(ParameterEnum::Resilience)) {
    hit.IsCrit = false;
    hit.Damage /= strike.CritMultiplier;
  }

  // Penetration removes a share of the resistance: 0.5 turns a resistance of 0.4 into 0.2. Without
  // an attacker it is 0, and resistances count in full.
  const float remainingMagicResistance = 1 - attackerResult(ParameterEnum::MagicResistancePenetration);
  float resistance = 0;
  if (type == config::DamageType::Physical) {
    resistance =
        Result(ParameterEnum::PhysicalResistance) * (1 - attackerResult(ParameterEnum::PhysicalResistancePenetration));
  } else if (IsElemental(type)) {
    resistance = Result(ParameterEnum::MagicResistance) * remainingMagicResistance;
  }
  const float armourFactor = 1 - Result(ParameterEnum::Armour);
  const float elementFactor = 1 - ElementResistance(type) * remainingMagicResistance;
  // The protections multiply instead of adding up: armour 0.1 and resistance 0.5 leave 0.9 * 0.5 =
  // 45%. For physical damage, the element factor is 1.
  hit.Damage = hit.Damage * armourFactor * (1 - resistance) * elementFactor;
  return hit;
}

}  // namespace combat

#include "game/combat/CreatureStats.h"

#include <algorithm>

#include "game/foundation/Log.h"
#include "game/model/items/Equipment.h"

namespace combat {

using config::DamageType;
using config::ParameterTypeEnum;

CreatureStats::CreatureStats() {
  for (auto [name, type] : engine::Members<ParameterEnum>()) parameters[type].type = type;
  parameters[ParameterEnum::AttackSpeed].baseValue = 1;
}

void CreatureStats::SetFullValues(ParameterEnum type, std::shared_ptr<const ValuesPerLevel> values) {
  parameters[type].fullValues = std::move(values);
}

void CreatureStats::SetCap(ParameterEnum type, float percent) {
  constexpr float usualCap = 0.9f;
  parameters[type].cap = percent > 0 ? percent / 100 : usualCap;
}

// Changes of gear and effects

void CreatureStats::UpdateGear(const model::Equipment& worn) {
  equipment = &worn;
  UpdateValuesKeepingLifePercentage();
}

void CreatureStats::AddEffect(std::shared_ptr<const SkillEffect> effect) {
  effects.push_back(std::move(effect));
  UpdateValuesKeepingLifePercentage();
}

void CreatureStats::RemoveEffect(const SkillEffect& effect) {
  const auto found = std::ranges::find(effects, &effect, &std::shared_ptr<const SkillEffect>::get);
  if (found != effects.end()) effects.erase(found);
  UpdateValuesKeepingLifePercentage();
}

void CreatureStats::RemoveAllEffects() {
  effects.clear();
  UpdateValues();
}

void CreatureStats::UpdateValuesKeepingLifePercentage() {
  const float oldMaximum = MaximumLife();
  UpdateValues();
  if (oldMaximum > 0) damageTaken = damageTaken * (MaximumLife() / oldMaximum);
}

// Computing the values

void CreatureStats::UpdateValues() {
  for (auto [name, type] : engine::Members<AttributeEnum>()) {
    attributeValues[type].SetValue(GetAttributeValue(type, level));
  }
  for (const Parameter& parameter : parameters) {
    parameterFlatValues[parameter.type].SetValue(GetParameterFlatValue(parameter.type));
    parameterResultValues[parameter.type].SetValue(GetParameterResultValue(parameter));
  }
  UpdateMovementSpeedMultiplier();
}

float CreatureStats::GetAttributeBaseValue(AttributeEnum type, int level) const {
  const ValuesPerLevel& values = attributes[type].baseValuesPerLevel;
  const auto found = values.find(level);
  return found == values.end() ? 0 : found->second;
}

float CreatureStats::GetAttributeValue(AttributeEnum type, int level) const {
  float value = GetAttributeBaseValue(type, level);
  if (!equipment) return value;
  for (const auto& [slotType, slot] : equipment->Cells()) {
    value += slot.AttributeWithGems(type);
  }
  return value;
}

float CreatureStats::GetParameterFlatValue(ParameterEnum type) const {
  const Parameter& parameter = parameters[type];
  float value = parameter.baseValue;

  for (const ParameterEffect* effect : EffectsOn(type)) value += effect->flat;

  if (equipment) {
    for (const auto& [slotType, slot] : equipment->Cells()) {
      // Each piece of gear raises one parameter, its implicit one.
      if (slot.Held() && slot.Held()->implicit.type == type) value += slot.ImplicitWithSharpness();
    }
  }

  if (parameter.linkedAttribute) {
    value += GetAttributeValue(*parameter.linkedAttribute, level) * parameter.attributeMultiplier;
  }

  return value * GetEffectMultiplier(type);
}

std::vector<const ParameterEffect*> CreatureStats::EffectsOn(ParameterEnum type) const {
  std::vector<const ParameterEffect*> found;
  for (const auto& effect : effects) {
    const auto* parameterEffect = dynamic_cast<const ParameterEffect*>(effect.get());
    if (parameterEffect && parameterEffect->type == type) found.push_back(parameterEffect);
  }
  return found;
}

// An effect first adds its `flat`, and then multiplies the parameter by its `amount`:
// - 1.2 raises the parameter by 20%. Increases add up: two of 20% make 40%.
// - 0.8 lowers it by 20%. Decreases multiply: two of 20% leave 0.8 × 0.8 = 64%.
// - 1 doesn't change it. Effects that only add something have this amount.
// - 0 or less makes it 0.
float CreatureStats::GetEffectMultiplier(ParameterEnum type) const {
  float increase = 0;
  float remainder = 1;
  for (const ParameterEffect* effect : EffectsOn(type)) {
    const float amount = std::max(0.0f, effect->amount);
    if (amount > 1) {
      increase += amount - 1;
    } else {
      remainder *= amount;
    }
  }
  return remainder * (1 + increase);
}

float CreatureStats::GetParameterResultValue(const Parameter& parameter) const {
  switch (parameter.kind) {
    case ParameterTypeEnum::Additive:
      return std::min(Flat(parameter.type), parameter.cap);
    case ParameterTypeEnum::Composite:
      return std::min(FractionOfFullValue(parameter, level), parameter.cap);
    case ParameterTypeEnum::Numeric:
      break;
  }
  return Flat(parameter.type);
}

float CreatureStats::FractionOfFullValue(const Parameter& parameter, int level) const {
  const float value = Flat(parameter.type);
  const bool isInTable = parameter.fullValues && !parameter.fullValues->empty();
  if (!isInTable) return value;

  const ValuesPerLevel& fullValues = *parameter.fullValues;
  auto row = fullValues.find(level);
  if (row == fullValues.end()) {
    const int nearest = std::clamp(level, fullValues.begin()->first, fullValues.rbegin()->first);
    LOG_ERROR("{}: the table ParameterMax has no {} for level {}. Level {} is used instead.", id,
              engine::NameOf(parameter.type), level, nearest);
    row = fullValues.lower_bound(nearest);
  }
  const float fullValue = row->second;
  return fullValue > 0 ? std::min(value, fullValue) / fullValue : 0;
}

void CreatureStats::UpdateMovementSpeedMultiplier() {
  movementSpeedMultiplier = 1;
  for (const auto& effect : effects) {
    const bool changesSpeed = dynamic_cast<const MovementSpeedEffect*>(effect.get()) != nullptr;
    if (changesSpeed) movementSpeedMultiplier = movementSpeedMultiplier * effect->amount;
  }
}

// Using the values

float CreatureStats::GetAttackSpeedMultiplier() const {
  constexpr float highestHaste = 0.99f;  // a haste of 1 would mean a division by zero
  const float haste = std::min(Result(ParameterEnum::Haste), highestHaste);
  return 1 / (1 - haste) * Result(ParameterEnum::AttackSpeed);
}

std::vector<config::ParameterEnum> CreatureStats::GetParameterLinkedToAttribute(AttributeEnum type) const {
  std::vector<ParameterEnum> linked;
  for (auto [name, parameter] : engine::Members<ParameterEnum>()) {
    if (parameters[parameter].linkedAttribute == type) linked.push_back(parameter);
  }
  return linked;
}

// Dealing damage

void CreatureStats::SetSkillDamage(std::span<Strike> strikes, float duration, engine::Random& random) const {
  for (Strike& strike : strikes) SetDamage(strike, SkillDamageWithoutCrit(*strike.payload, duration), random);
}

void CreatureStats::SetAttackDamage(Strike& strike, float duration, engine::Random& random) const {
  SetDamage(strike, AttackDamageWithoutCrit(*strike.payload, duration), random);
}

// For a monster's skill, the base damage is a factor. Heroes override this.
float CreatureStats::SkillDamageWithoutCrit(const Payload& payload, float duration) const {
  const float damage = payload.baseDamage * duration * Flat(ParameterEnum::DamagePerSecond);
  return damage + damage * Result(ParameterEnum::AbilityPower);
}

float CreatureStats::AttackDamageWithoutCrit(const Payload&, float duration) const {
  return Flat(ParameterEnum::DamagePerSecond) * duration;
}

// Despite its name, the parameter CriticalStrikeMultiplier is what a critical hit adds: 0.5 means 150% of the damage.
void CreatureStats::SetDamage(Strike& strike, float damage, engine::Random& random) const {
  const float critBonus = Result(ParameterEnum::CriticalStrikeMultiplier);
  strike.isCrit = random.NextDouble() < Result(ParameterEnum::CriticalStrikeChance) && critBonus > 0;
  strike.critMultiplier = strike.isCrit ? 1 + critBonus : 1;
  strike.damage = strike.critMultiplier * damage;
}

// Taking damage

Hit CreatureStats::GetDamageTaken(const Strike& strike, const CreatureStats* attacker, engine::Random& random) const {
  const DamageType type = strike.payload->damageType;
  Hit hit{.damage = strike.damage, .isCrit = strike.isCrit, .damageType = type};

  // Players see heavy blows coming and answer them, so luck mustn't decide whether they hit. They always do, but
  // evasion reduces their damage.
  const float evasion = attacker ? ChanceToEvade(*attacker) : 0;
  const bool isHeavyBlow = strike.execution && strike.execution->attack->isHeavyBlow;
  if (isHeavyBlow)
    hit.damage *= 1 - evasion;
  else if (random.NextDouble() < evasion)
    return {};

  const bool cancelsCrit = hit.isCrit && random.NextDouble() < Result(ParameterEnum::Resilience);
  if (cancelsCrit) {
    hit.isCrit = false;
    hit.damage /= strike.critMultiplier;
  }

  // Armour protects from any damage, and the attacker can't penetrate it.
  hit.damage *= 1 - Result(ParameterEnum::Armour);

  // Resistances depend on the type of damage. Elements have two: one to all of them, and one to each. The attacker's
  // penetration cancels a share of every resistance.
  if (type == DamageType::Physical) {
    const float penetration = attacker ? attacker->Result(ParameterEnum::PhysicalResistancePenetration) : 0;
    hit.damage *= 1 - Result(ParameterEnum::PhysicalResistance) * (1 - penetration);
  } else if (IsElemental(type)) {
    const float penetration = attacker ? attacker->Result(ParameterEnum::MagicResistancePenetration) : 0;
    hit.damage *= 1 - Result(ParameterEnum::MagicResistance) * (1 - penetration);
    hit.damage *= 1 - ElementResistance(type) * (1 - penetration);
  }
  return hit;
}

// Evasion is the chance to dodge a strike. Accuracy is the attacker's chance to hit a target that dodges.
float CreatureStats::ChanceToEvade(const CreatureStats& attacker) const {
  return Result(ParameterEnum::Evasion) * (1 - attacker.Result(ParameterEnum::Accuracy));
}

float CreatureStats::ElementResistance(DamageType type) const {
  switch (type) {
    case DamageType::Fire:
      return fireDamageResistance;
    case DamageType::Water:
      return waterDamageResistance;
    case DamageType::Earth:
      return earthDamageResistance;
    case DamageType::Air:
      return airDamageResistance;
    default:
      return 0;
  }
}

}  // namespace combat

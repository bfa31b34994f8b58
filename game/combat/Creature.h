#pragma once
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Enumeration.h"
#include "engine/core/Random.h"
#include "game/combat/Attack.h"
#include "game/combat/SkillEffect.h"
#include "game/config/Parameters.h"
#include "game/foundation/ModelItem.h"

namespace model {
class EquipmentInfo;
}

namespace combat {

// What a strike did to one target.
struct Hit {
  float Damage = 0;  // 0 means it missed
  bool IsCrit = false;
  config::DamageType DamageType = config::DamageType::Physical;
};

// An array indexed by an enum whose values count up from 0.
template <class E, class Value>
class EnumArray {
 public:
  Value& operator[](E member) { return values[static_cast<size_t>(member)]; }
  const Value& operator[](E member) const { return values[static_cast<size_t>(member)]; }
  auto begin() { return values.begin(); }
  auto end() { return values.end(); }

 private:
  std::array<Value, engine::Members<E>().size()> values{};
};

// The stats of anyone who fights: level, attributes, parameters, gear and effects. Two tables are computed from them:
// the flat value of each parameter, and the result value that the rules use, which is mostly between 0 and 1.
class Creature {
 public:
  using ParameterEnum = config::ParameterEnum;
  using AttributeEnum = config::AttributeEnum;

  struct Attribute {
    std::map<int, float> BaseValuesPerLevel;
  };
  struct Parameter {
    ParameterEnum Type{};
    config::ParameterTypeEnum ParameterType = config::ParameterTypeEnum::Numeric;
    float BaseValue = 0;
    float MaxPercentValue = std::numeric_limits<float>::max();      // cap of the result
    std::shared_ptr<const std::map<int, float>> MaxValuesPerLevel;  // flat value that counts as 100%
    std::optional<AttributeEnum> LinkedAttribute;                   // attribute that increases it
    float AttributeMultiplier = 1;
  };

  Creature();
  virtual ~Creature() = default;

  // Basic data
  std::string Id, ResourceId;
  int Level = 1;
  int LocationLevel = 0;  // selects the maximum values for monsters' stats; -1 outside of locations
  float Experience = 0;   // reward for killing it
  foundation::ProtectedFloat VisionRange, Radius, BaseMovementSpeed, MovementSpeedMultiplier;
  foundation::ProtectedFloat FireDamageResistance, WaterDamageResistance, EarthDamageResistance, AirDamageResistance;
  std::vector<std::shared_ptr<const Attack>> Attacks;
  std::vector<std::shared_ptr<const PlayerSkill>> Skills;

  // Life
  foundation::ProtectedFloat DamageTaken;
  bool Invulnerable = false;
  float MaximumLife() const { return Flat(ParameterEnum::Life); }
  float CurrentLife() const { return std::max(0.0f, MaximumLife() - DamageTaken); }

  // Final values (observable)
  EnumArray<AttributeEnum, foundation::ModelPFloat> AttributeValues;
  EnumArray<ParameterEnum, foundation::ModelPFloat> ParameterFlatValues, ParameterResultValues;
  float Flat(ParameterEnum type) const { return ParameterFlatValues[type]; }
  float Result(ParameterEnum type) const { return ParameterResultValues[type]; }
  float LifeLeach() const { return Result(ParameterEnum::LifeLeach); }
  float LifeRegeneration() const { return Flat(ParameterEnum::LifeRegeneration); }
  float MovementSpeed() const { return BaseMovementSpeed * MovementSpeedMultiplier; }
  float GetAttackSpeedMultiplier() const;
  float GetSkillCooldownMultiplier() const { return 1 - Result(ParameterEnum::CooldownReduction); }

  // These change the stats and recompute all final values
  void UpdateGear(const model::EquipmentInfo& equipment);  // the equipment must outlive this creature
  void AddEffect(std::shared_ptr<const SkillEffect> effect);
  void RemoveEffect(const SkillEffect& effect);
  void RemoveAllEffects();
  virtual void UpdateValues();

  float GetAttributeValue(AttributeEnum type, int level) const;
  float GetAttributeBaseValue(AttributeEnum type, int level) const;  // 0 if the level has none
  virtual float GetParameterFlatValue(ParameterEnum type, int level) const;
  virtual float GetParameterResultValue(const Parameter& parameter, int level) const;
  std::vector<ParameterEnum> GetParameterLinkedToAttribute(AttributeEnum type) const;

  // For CreatureFactory
  void AddParameterType(ParameterEnum type, config::ParameterTypeEnum kind) { parameters[type].ParameterType = kind; }
  void AddParameterMaxValues(ParameterEnum type, std::shared_ptr<const std::map<int, float>> valuesPerLevel);
  void AddParameterMaxPercentValue(ParameterEnum type, float percent) {
    parameters[type].MaxPercentValue = percent / 100;
  }

  // Damage. An attack's strikes are rolled when it starts, with one random number each. `duration` is the attack's.
  void SetSkillDamage(std::span<Strike> strikes, float duration, engine::Random& random) const;
  void SetAttackDamage(Strike& strike, float duration, engine::Random& random) const;
  // What a strike does to this creature. `attacker` is null if it isn't a creature; it then never misses, and has no
  // resistance penetration.
  Hit GetDamageTaken(const Strike& strike, const Creature* attacker, engine::Random& random) const;

 protected:
  virtual float SkillDamage(const Payload& payload, float duration) const;
  virtual float AttackDamage(const Payload& payload, float duration) const;
  // Keeps the percentage of life, so that a change of gear, companion or effects neither kills nor heals.
  void UpdateValuesKeepingHealth();
  // A composite value as a fraction of its maximum at that level. If the table lacks the level, the nearest one is
  // used, and an error is logged.
  float FractionOfMaximum(const Parameter& parameter, float value, int level) const;
  float Capped(const Parameter& parameter, float value) const;

  EnumArray<AttributeEnum, Attribute> attributes;
  EnumArray<ParameterEnum, Parameter> parameters;

 private:
  float GetEffectMultiplier(ParameterEnum type) const;
  void SetDamage(Strike& strike, float damage, engine::Random& random) const;
  float ElementResistance(config::DamageType type) const;

  std::vector<std::shared_ptr<const SkillEffect>> effects;
  const model::EquipmentInfo* equipment = nullptr;
};

}  // namespace combat

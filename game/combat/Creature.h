#pragma once
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "game/combat/Attack.h"
#include "game/combat/SkillEffect.h"
#include "game/config/Parameters.h"
#include "game/foundation/EnumArray.h"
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

// The stats of anyone who fights: a hero, a monster or an arena opponent.
//
// A creature has four attributes, such as strength, and many parameters, such as life or evasion. A fight depends on
// the parameters only. Attributes matter because they raise the parameters that are linked to them.
//
// Each parameter has two values:
// - The flat value is the base value plus all bonuses from gear, attributes and effects. Example: 300 evasion.
// - The result value is what the flat value is worth in a fight. Example: a chance of 0.25 to evade a hit.
//
// Amounts, such as life and damage per second, are used as flat values. Chances, resistances and other fractions are
// used as result values. All values are computed by UpdateValues, and computed again whenever something changes.
class Creature {
 public:
  using ParameterEnum = config::ParameterEnum;
  using AttributeEnum = config::AttributeEnum;
  using ValuesPerLevel = std::map<int, float>;

  struct Attribute {
    ValuesPerLevel BaseValuesPerLevel;
  };

  struct Parameter {
    ParameterEnum Type{};

    // The flat value starts with the base value. Each point of the linked attribute adds AttributeMultiplier to it.
    float BaseValue = 0;
    std::optional<AttributeEnum> LinkedAttribute;
    float AttributeMultiplier = 1;

    // How the flat value becomes the result value:
    // - Numeric: they are the same.
    // - Additive: the flat value already is a fraction. It is only capped.
    // - Composite: the flat value is divided by a maximum, which depends on the level. The result is a fraction, and is
    //   capped as well.
    config::ParameterTypeEnum ParameterType = config::ParameterTypeEnum::Numeric;
    std::shared_ptr<const ValuesPerLevel> MaxValuesPerLevel;    // the maxima by which flat values are divided
    float MaxPercentValue = std::numeric_limits<float>::max();  // the cap of the result: 0.6 means 60%
  };

  Creature();
  virtual ~Creature() = default;

  // Basic data
  std::string Id, ResourceId;
  int Level = 1;
  int LocationLevel = 0;  // level of the dungeon; 0 or -1 outside of dungeons. Only monsters' stats depend on it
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

  // The computed values. Views can listen to their changes.
  foundation::EnumArray<AttributeEnum, foundation::ModelPFloat> AttributeValues;
  foundation::EnumArray<ParameterEnum, foundation::ModelPFloat> ParameterFlatValues, ParameterResultValues;
  float Flat(ParameterEnum type) const { return ParameterFlatValues[type]; }
  float Result(ParameterEnum type) const { return ParameterResultValues[type]; }
  float LifeLeach() const { return Result(ParameterEnum::LifeLeach); }
  float LifeRegeneration() const { return Flat(ParameterEnum::LifeRegeneration); }
  float MovementSpeed() const { return BaseMovementSpeed * MovementSpeedMultiplier; }
  float GetAttackSpeedMultiplier() const;
  float GetSkillCooldownMultiplier() const { return 1 - Result(ParameterEnum::CooldownReduction); }

  // Gear and effects. These changes keep the percentage of life, so that they neither kill nor heal.
  void UpdateGear(const model::EquipmentInfo& equipment);  // the equipment must outlive this creature
  void AddEffect(std::shared_ptr<const SkillEffect> effect);
  void RemoveEffect(const SkillEffect& effect);

  void RemoveAllEffects();  // for a fresh start, for example after a death; leaves DamageTaken as it is

  // Computes all values again. Call it after changing the level or a parameter; the functions above do so themselves.
  virtual void UpdateValues();

  float GetAttributeValue(AttributeEnum type, int level) const;      // with the bonuses of the gear
  float GetAttributeBaseValue(AttributeEnum type, int level) const;  // without them; 0 if the tables lack the level
  std::vector<ParameterEnum> GetParameterLinkedToAttribute(AttributeEnum type) const;

  // For CreatureFactory
  void AddParameterType(ParameterEnum type, config::ParameterTypeEnum kind) { parameters[type].ParameterType = kind; }
  void AddParameterMaxValues(ParameterEnum type, std::shared_ptr<const ValuesPerLevel> valuesPerLevel);
  void AddParameterMaxPercentValue(ParameterEnum type, float percent);  // 0 means the usual cap of 90%

  // Dealing damage. Call one of these when an attack starts: it decides how much damage each strike will do, and
  // whether it is a critical hit. `duration` is that of the whole attack.
  void SetSkillDamage(std::span<Strike> strikes, float duration, engine::Random& random) const;
  void SetAttackDamage(Strike& strike, float duration, engine::Random& random) const;

  // Taking damage. Returns what a strike does to this creature, but doesn't change its life. `attacker` is null if the
  // damage doesn't come from a creature.
  Hit GetDamageTaken(const Strike& strike, const Creature* attacker, engine::Random& random) const;

 protected:
  virtual float GetParameterFlatValue(ParameterEnum type) const;
  // The flat value of a composite parameter, divided by the maximum for this level.
  virtual float FractionOfMaximum(const Parameter& parameter, int level) const;
  void UpdateValuesKeepingHealth();

  // Damage before a critical hit.
  virtual float SkillDamage(const Payload& payload, float duration) const;
  virtual float AttackDamage(const Payload& payload, float duration) const;

  foundation::EnumArray<AttributeEnum, Attribute> attributes;
  foundation::EnumArray<ParameterEnum, Parameter> parameters;

 private:
  float GetParameterResultValue(const Parameter& parameter) const;
  std::vector<const ParameterEffect*> EffectsOn(ParameterEnum type) const;
  float GetEffectMultiplier(ParameterEnum type) const;
  void UpdateMovementSpeedMultiplier();

  void SetDamage(Strike& strike, float damage, engine::Random& random) const;
  bool Evades(const Creature* attacker, engine::Random& random) const;
  float ElementResistance(config::DamageType type) const;

  std::vector<std::shared_ptr<const SkillEffect>> effects;
  const model::EquipmentInfo* equipment = nullptr;
};

}  // namespace combat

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
#include "game/foundation/Observable.h"

namespace model {
class Equipment;
}

namespace combat {

// What a strike did to one target.
struct Hit {
  float damage = 0;  // 0 means it missed
  bool isCrit = false;
  config::DamageType damageType = config::DamageType::Physical;
};

// The stats of anyone who fights: a hero, a monster or an arena opponent.
//
// A creature has four attributes, such as strength, and many parameters, such as life or evasion. A fight depends on
// the parameters only. Attributes matter because they raise the parameters that are linked to them.
//
// Each parameter has two values. The flat value adds up everything that raises the parameter: gear, attributes and
// effects. The result value is what this is worth in a fight. It depends on the kind of the parameter:
//
// | Kind      | Example   | Flat value | Result value                                                                 |
// |-----------|-----------|------------|------------------------------------------------------------------------------|
// | Numeric   | Life      | 300        | 300: always the same                                                         |
// | Additive  | LifeLeach | 0.3        | 0.2: the same, but no more than the cap, which is 20% here                   |
// | Composite | Evasion   | 110        | 0.25, if 440 counts as 100% at this level. This can't exceed the cap, either |
//
// So fights use the flat value of amounts, such as life, and the result value of fractions, such as chances. All values
// are computed by UpdateValues, and computed again whenever something changes.
class CreatureStats {
 public:
  using ParameterEnum = config::ParameterEnum;
  using AttributeEnum = config::AttributeEnum;
  using ValuesPerLevel = std::map<int, float>;

  struct Attribute {
    ValuesPerLevel baseValuesPerLevel;
  };

  struct Parameter {
    ParameterEnum type{};

    // For the flat value
    float baseValue = 0;  // without any gear, attributes and effects
    std::optional<AttributeEnum> linkedAttribute;
    float attributeMultiplier = 1;  // what each point of the linked attribute adds

    // For the result value
    config::ParameterTypeEnum kind = config::ParameterTypeEnum::Numeric;
    std::shared_ptr<const ValuesPerLevel> fullValues;  // the flat value that counts as 100%; only for composite ones
    float cap = std::numeric_limits<float>::max();     // 0.6 means 60%
  };

  CreatureStats();
  virtual ~CreatureStats() = default;

  // Basic data
  std::string id, resourceId;
  int level = 1;
  int locationLevel = 0;  // level of the location; only monsters' stats depend on it
  float experience = 0;   // reward for killing it
  foundation::FixedPoint visionRange, radius, baseMovementSpeed, movementSpeedMultiplier;
  // Fractions. Only monsters have them, in addition to the parameter MagicResistance, which protects from all elements.
  foundation::FixedPoint fireDamageResistance, waterDamageResistance, earthDamageResistance, airDamageResistance;
  // Whether hits push it out of reach, which ends the attacker's combo. Only light monsters can be.
  bool canBePushed = false;
  std::vector<std::shared_ptr<const BasicAttack>> attacks;
  std::vector<std::shared_ptr<const Skill>> skills;

  // Life
  foundation::FixedPoint damageTaken;
  bool invulnerable = false;
  float MaximumLife() const { return Flat(ParameterEnum::Life); }
  float CurrentLife() const { return std::max(0.0f, MaximumLife() - damageTaken); }

  // The computed values. Views can listen to their changes.
  foundation::EnumArray<AttributeEnum, foundation::ObservableFloat> attributeValues;
  foundation::EnumArray<ParameterEnum, foundation::ObservableFloat> parameterFlatValues, parameterResultValues;
  float Flat(ParameterEnum type) const { return parameterFlatValues[type]; }
  float Result(ParameterEnum type) const { return parameterResultValues[type]; }
  float LifeLeach() const { return Result(ParameterEnum::LifeLeach); }
  float LifeRegeneration() const { return Flat(ParameterEnum::LifeRegeneration); }
  float MovementSpeed() const { return baseMovementSpeed * movementSpeedMultiplier; }
  float GetAttackSpeedMultiplier() const;
  float GetSkillCooldownMultiplier() const { return 1 - Result(ParameterEnum::CooldownReduction); }

  // Gear and effects can change the maximum life. These functions keep the percentage of life, so that they neither
  // kill nor heal: if the maximum grows from 200 to 300, a creature with 100 life then has 150.
  void UpdateGear(const model::Equipment& equipment);  // the equipment must outlive this creature
  void AddEffect(std::shared_ptr<const SkillEffect> effect);
  void RemoveEffect(const SkillEffect& effect);

  // These keep DamageTaken instead: the same creature then has 200 life.
  void RemoveAllEffects();      // for a fresh start, for example after a death
  virtual void UpdateValues();  // call it after changing the level or a parameter; all functions above do so themselves

  float GetAttributeValue(AttributeEnum type, int level) const;      // with the bonuses of the gear
  float GetAttributeBaseValue(AttributeEnum type, int level) const;  // without them; 0 if the tables lack the level
  std::vector<ParameterEnum> GetParameterLinkedToAttribute(AttributeEnum type) const;

  // For StatsFactory
  void SetKind(ParameterEnum type, config::ParameterTypeEnum kind) { parameters[type].kind = kind; }
  void SetFullValues(ParameterEnum type, std::shared_ptr<const ValuesPerLevel> values);
  void SetCap(ParameterEnum type, float percent);  // 0 means the usual cap of 90%

  // Dealing damage. Call one of these when an attack starts: it decides how much damage each strike will do, and
  // whether it is a critical hit. `duration` is that of the whole attack.
  void SetSkillDamage(std::span<Strike> strikes, float duration, engine::Random& random) const;
  void SetAttackDamage(Strike& strike, float duration, engine::Random& random) const;

  // Taking damage. Returns what a strike does to this creature, but doesn't change its life. `attacker` is null if the
  // damage doesn't come from a creature.
  Hit GetDamageTaken(const Strike& strike, const CreatureStats* attacker, engine::Random& random) const;

 protected:
  virtual float GetParameterFlatValue(ParameterEnum type) const;
  // The flat value of a composite parameter, divided by the one that counts as 100% at this level. If the tables have
  // no such value, the flat value itself.
  virtual float FractionOfFullValue(const Parameter& parameter, int level) const;
  void UpdateValuesKeepingLifePercentage();

  // How much damage a payload does if it isn't a critical hit.
  virtual float SkillDamageWithoutCrit(const Payload& payload, float duration) const;
  virtual float AttackDamageWithoutCrit(const Payload& payload, float duration) const;

  foundation::EnumArray<AttributeEnum, Attribute> attributes;
  foundation::EnumArray<ParameterEnum, Parameter> parameters;

 private:
  float GetParameterResultValue(const Parameter& parameter) const;
  std::vector<const ParameterEffect*> EffectsOn(ParameterEnum type) const;
  float GetEffectMultiplier(ParameterEnum type) const;
  void UpdateMovementSpeedMultiplier();

  void SetDamage(Strike& strike, float damage, engine::Random& random) const;
  float ChanceToEvade(const CreatureStats& attacker) const;
  float ElementResistance(config::DamageType type) const;

  std::vector<std::shared_ptr<const SkillEffect>> effects;
  const model::Equipment* equipment = nullptr;
};

}  // namespace combat

#pragma once
#include "game/combat/CreatureStats.h"

namespace combat {

// The stats of a monster.
class MonsterStats : public CreatureStats {
 public:
  float minScale = 1, maxScale = 1;  // range of its body size, which is random

  void AddParameterValue(config::ParameterEnum type, float value) { parameters[type].baseValue = value; }
  void MultiplyParameter(config::ParameterEnum type, float factor) { parameters[type].baseValue *= factor; }

 protected:
  float FractionOfFullValue(const Parameter& parameter, int level) const override;
  float AttackDamageWithoutCrit(const Payload& payload, float duration) const override;
};

}  // namespace combat

#pragma once
#include "game/combat/Creature.h"

namespace combat {

// The numbers of a monster. Many of one kind and level are copies of one master.
class Monster : public Creature {
 public:
  float MinScale = 1, MaxScale = 1;  // of its body, chosen when it appears
  bool CanBePushed = true;

  void AddParameterValue(config::ParameterEnum type, float value) { parameters[type].BaseValue = value; }
  void MultiplyParameter(config::ParameterEnum type, float factor) { parameters[type].BaseValue *= factor; }

  // Starts anew as a copy: unhurt, without effects. Its values are there after the next UpdateValues.
  void InitValues(const Monster& master);

  float GetParameterResultValue(const Parameter& parameter, int level) const override;

 protected:
  float AttackDamage(const Payload& payload, float duration) const override;
};

}  // namespace combat

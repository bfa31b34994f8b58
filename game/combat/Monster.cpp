#include "game/combat/Monster.h"

namespace combat {

void Monster::InitValues(const Monster& master) {
  Id = master.Id;
  ResourceId = master.ResourceId;
  Level = master.Level;
  Experience = master.Experience;
  VisionRange = master.VisionRange;
  Radius = master.Radius;
  BaseMovementSpeed = master.BaseMovementSpeed;
  FireDamageResistance = master.FireDamageResistance;
  WaterDamageResistance = master.WaterDamageResistance;
  EarthDamageResistance = master.EarthDamageResistance;
  AirDamageResistance = master.AirDamageResistance;
  MinScale = master.MinScale;
  MaxScale = master.MaxScale;
  CanBePushed = master.CanBePushed;
  Attacks = master.Attacks;
  Skills = master.Skills;
  attributes = master.attributes;
  parameters = master.parameters;

  DamageTaken = 0;
  Invulnerable = false;
  RemoveAllEffects();
}

// For monsters, the tables give some composite values directly as fractions.
float Monster::GetParameterResultValue(const Parameter& parameter, int level) const {
  const float value = Flat(parameter.Type);
  if (parameter.ParameterType == config::ParameterTypeEnum::Composite && value < 1) return Capped(parameter, value);
  return Creature::GetParameterResultValue(parameter, level);
}

// A basic attack could have fixed damage, but none in the tables has.
float Monster::AttackDamage(const Payload& payload, float duration) const {
  return payload.BaseDamage > 0 ? payload.BaseDamage : Creature::AttackDamage(payload, duration);
}

}  // namespace combat

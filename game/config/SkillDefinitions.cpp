/*
 * Reads a stat by its name: a map gives the accessor for the name, which is then applied to the
 * skill or effect level. Each map is built on the first call of its function and kept for later
 * ones. Names must match exactly, including case.
 */
#include "game/config/SkillDefinitions.h"

#include <unordered_map>

namespace config {

float SkillValue(const PlayerSkill& skill, const std::string& parameter) {
  using Selector = float (*)(const PlayerSkill&);
  // Functions instead of member pointers, because SpreadingCount and SpreadingLength are int and
  // need a cast to fit the common float signature.
  static const std::unordered_map<std::string, Selector> selectors = {
      {"DamageAmount", [](const PlayerSkill& s) { return s.DamageAmount; }},
      {"CastSpeed", [](const PlayerSkill& s) { return s.CastSpeed; }},
      {"Cooldown", [](const PlayerSkill& s) { return s.Cooldown; }},
      {"Duration", [](const PlayerSkill& s) { return s.Duration; }},
      {"Range", [](const PlayerSkill& s) { return s.Range; }},
      {"AreaParam0", [](const PlayerSkill& s) { return s.AreaParam0; }},
      {"AreaParam1", [](const PlayerSkill& s) { return s.AreaParam1; }},
      {"AreaParam2", [](const PlayerSkill& s) { return s.AreaParam2; }},
      {"SpreadingRange", [](const PlayerSkill& s) { return s.SpreadingRange; }},
      {"SpreadingCount", [](const PlayerSkill& s) { return static_cast<float>(s.SpreadingCount); }},
      {"SpreadingLength", [](const PlayerSkill& s) { return static_cast<float>(s.SpreadingLength); }},
  };
  return selectors.at(parameter)(skill);
}

float EffectValue(const PlayerSkillEffectLevel& effect, const std::string& parameter) {
  // The keys have a prefix that the fields lack: "Effect_Chance" reads Chance. Flat has no entry,
  // so asking for it throws.
  static const std::unordered_map<std::string, float PlayerSkillEffectLevel::*> members = {
      {"Effect_Chance", &PlayerSkillEffectLevel::Chance},
      {"Effect_Duration", &PlayerSkillEffectLevel::Duration},
      {"Effect_Amount", &PlayerSkillEffectLevel::Amount},
  };
  return effect.*members.at(parameter);
}

}  // namespace config

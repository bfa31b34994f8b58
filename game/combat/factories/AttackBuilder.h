#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/combat/Attack.h"
#include "game/combat/SkillEffect.h"
#include "game/config/SkillDefinitions.h"

// Turns rows of the tables into attacks. AttackFactory finds the rows.
//
// Each attack has two parts: a wind-up, and a hit. The hit launches one payload, and lasts for the rest of the attack.
namespace combat {

using SideEffects = std::vector<std::shared_ptr<const SkillEffect>>;

std::shared_ptr<BasicAttack> BuildAttack(const config::PlayerAttack& attack);
std::shared_ptr<BasicAttack> BuildAttack(const config::MonsterAttack& attack);

// A skill is defined by its group, and by the stats for one of its levels.
std::shared_ptr<Skill> BuildSkill(const config::PlayerSkillGroup& group, const config::PlayerSkill& stats,
                                  SideEffects sideEffects);
std::shared_ptr<Skill> BuildSkill(const config::MonsterSkillGroup& group, const config::MonsterSkill& stats,
                                  SideEffects sideEffects);

// Side effects of skills are defined in the same way.
struct EffectAtLevel {
  const config::PlayerSkillEffectGroup& group;
  const config::PlayerSkillEffectLevel& stats;
};
SideEffects BuildEffects(const std::vector<EffectAtLevel>& effects);

// The parameter that an effect changes; empty for effects of another kind, such as a stun.
std::optional<config::ParameterEnum> ParameterOf(config::SkillEffectType effect);

std::shared_ptr<const SkillEffect> GetBowlRoomItemEffect();  // faster movement, for drinking from a bowl

}  // namespace combat

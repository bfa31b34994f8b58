#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/combat/Attack.h"
#include "game/combat/SkillEffect.h"
#include "game/config/SkillDefinitions.h"

// Turns table rows into the attacks used in combat; AttackFactory looks up the rows. Each attack consists of a wind-up
// and a hit that launches one payload.
namespace combat {

using SideEffects = std::vector<std::shared_ptr<const SkillEffect>>;

std::shared_ptr<PlayerAttack> BuildAttack(const config::PlayerAttack& attack);
std::shared_ptr<PlayerAttack> BuildAttack(const config::MonsterAttack& attack);
std::shared_ptr<PlayerSkill> BuildSkill(const config::PlayerSkillGroup& group, const config::PlayerSkill& skill,
                                        SideEffects sideEffects);
std::shared_ptr<PlayerSkill> BuildSkill(const config::MonsterSkillGroup& group, const config::MonsterSkill& skill,
                                        SideEffects sideEffects);

// The parameter that an effect changes; empty for effects of another kind, such as a stun.
std::optional<config::ParameterEnum> ParameterOf(config::SkillEffectType effect);

struct EffectAtLevel {
  const config::PlayerSkillEffectGroup& Group;
  const config::PlayerSkillEffectLevel& Level;
};
// If there are both a stun and a knockback, the stun is merged into the knockback.
SideEffects BuildEffects(const std::vector<EffectAtLevel>& effects);

std::shared_ptr<const SkillEffect> GetBowlRoomItemEffect();  // faster movement, for drinking from a bowl

}  // namespace combat

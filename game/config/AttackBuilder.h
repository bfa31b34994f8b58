#pragma once
#include <memory>
#include <vector>

#include "game/combat/Attack.h"
#include "game/combat/SkillEffect.h"
#include "game/config/SkillDefinitions.h"

// Turns what the tables say of attacks into attacks of the fight: a wind-up, and a hit that sends out one payload.
namespace config {

using SideEffects = std::vector<std::shared_ptr<const combat::SkillEffect>>;

std::shared_ptr<combat::PlayerAttack> BuildAttack(const CreatureAttack& attack);
std::shared_ptr<combat::PlayerSkill> BuildSkill(const CreatureSkillGroup& group, const CreatureSkill& skill,
                                                float baseDamage, SideEffects sideEffects);

struct EffectAtLevel {
  const PlayerSkillEffectGroup& Group;
  const PlayerSkillEffectLevel& Level;
};
// A stun that comes with a push becomes a part of it.
SideEffects BuildEffects(const std::vector<EffectAtLevel>& effects);

std::shared_ptr<const combat::SkillEffect> GetBowlRoomItemEffect();  // who drinks from a bowl runs faster

}  // namespace config

#pragma once
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/combat/Attack.h"

namespace world {
struct ITargetable;
}

// Basic attacks of the hero that follow each other without a pause, each from the pose in which the last has ended.
namespace creatures {

using ComboSeries = std::vector<std::shared_ptr<const combat::PlayerAttack>>;

// What follows a quiet attack: one that swings in, then blows for as long as there are any that fit, four in all.
ComboSeries PrepareComboAttackSeries(const combat::PlayerAttack& first,
                                     const std::vector<std::shared_ptr<const combat::Attack>>& attacks,
                                     engine::Random& random);

// Whom the next attack of a series goes to: the same one, if he stands ahead and in reach, else who is most nearly
// ahead and not hidden behind another. None if there is nobody.
world::ITargetable* GetComboTarget(BaseCreature& attacker, const combat::Attack& attack);

}  // namespace creatures

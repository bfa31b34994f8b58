#pragma once
#include <memory>
#include <vector>

#include "engine/core/Random.h"
#include "game/combat/Attack.h"

namespace world {
struct ITargetable;
}

// Combos: the hero's basic attacks in quick succession, each starting in the pose where the last one ended.
namespace creatures {

using ComboSeries = std::vector<std::shared_ptr<const combat::PlayerAttack>>;

// Follow-ups to a `Static` attack: one `Inact` attack, then `Act` attacks while any fits, at most four in all.
ComboSeries PrepareComboAttackSeries(const combat::PlayerAttack& first,
                                     const std::vector<std::shared_ptr<const combat::Attack>>& attacks,
                                     engine::Random& random);

// Target for the next attack of a combo: the current one if it is in front and in reach. Otherwise the one closest to
// straight ahead that isn't hidden behind another, or null.
world::ITargetable* GetComboTarget(BaseCreature& attacker, const combat::Attack& attack);

}  // namespace creatures

#pragma once
#include <cstddef>

#include "engine/scene/Routine.h"

namespace creatures {

class BaseMonster;

// What players see of a monster, apart from its animations.

// Varies brightness and optional pieces from one monster to the next, so that a pack doesn't merge into one shape.
void VaryLook(BaseMonster& monster, size_t indexInRoom);

// Call when the monster dies. Small ones burst as soon as they have fallen. All others lie there for a moment, and then
// sink into the ground, except for bosses. Calls `DeathAnimationEnded` at the end.
engine::Routine RemoveBody(BaseMonster& monster);

}  // namespace creatures

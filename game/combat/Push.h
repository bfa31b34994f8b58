#pragma once
#include "engine/core/Vector.h"

namespace combat {

struct Strike;

// Returns how far, and in which direction, a hit pushes its target. Only basic attacks push; for a skill, this is zero.
//
// The target is pushed away from `origin`, where the blow or shot came from. It usually moves by up to 2.2 units. In
// the middle of a combo, it moves up to the edge of what the next attack can reach. The `knockback` of the attack says
// how much of this distance it covers: 0.35 is about a third.
//
// `impact` is where a shot hit. For a blow, it is the same as `origin`. All positions are in the frame of the sender's
// room.
engine::Vector2 PushOf(const Strike& strike, engine::Vector2 origin, engine::Vector2 impact, engine::Vector2 target);

}  // namespace combat

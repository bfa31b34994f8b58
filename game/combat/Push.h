#pragma once
#include "engine/core/Vector.h"

namespace combat {

struct Strike;

// Returns how far, and in which direction, a hit pushes its target. Only basic attacks push; for a skill, this is zero.
//
// The farthest it can be pushed is usually 2.2 units. In the middle of a combo, it is the edge of what the next attack
// can reach. The `Knockback` of the attack is the share of this distance that the target is really pushed: 0.35 is
// about a third.
//
// `origin` is where the blow or shot started, and the target is pushed away from there. `impact` is where the payload
// is when it hits: that of a shot has arrived at the target, and that of a blow is still at its origin. All positions
// are in the frame of the sender's room.
engine::Vector2 PushOf(const Strike& strike, engine::Vector2 origin, engine::Vector2 impact, engine::Vector2 target);

}  // namespace combat

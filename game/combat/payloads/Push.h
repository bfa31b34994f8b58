#pragma once
#include "engine/core/Vector.h"

namespace combat {

struct Strike;

// Returns how far, and in which direction, a hit pushes its target. Only basic attacks push; for a skill, this is zero.
//
// `origin` is where the blow or shot came from. Both positions are in the frame of the sender's room.
engine::Vector2 PushOf(const Strike& strike, engine::Vector2 origin, engine::Vector2 target);

}  // namespace combat

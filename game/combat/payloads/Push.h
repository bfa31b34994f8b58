#pragma once
#include "engine/core/Vector.h"

namespace combat {

struct Strike;

// How far, and in which direction, a hit pushes its target. Only basic attacks push; for a skill, this is zero.
//
// All positions are in the frame of the sender's room: `origin` is where the payload was launched, `impact` where it is
// when it hits, and `target` where the target is.
engine::Vector2 PushOf(const Strike& strike, engine::Vector2 origin, engine::Vector2 impact, engine::Vector2 target);

}  // namespace combat

#pragma once
#include <optional>

#include "engine/core/Vector.h"

namespace creatures {

class BaseMonster;
class Player;

// How a crowd closes in on the hero: who finds others standing in its way goes round them, until there is a gap.
// Answers the next point of that way, in the room's frame; none while the way is free.
std::optional<engine::Vector2> WayRound(BaseMonster& monster, Player& hero, float reach);

}  // namespace creatures

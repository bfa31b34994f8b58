#pragma once
#include <vector>

#include "game/creatures/companion/PathFlight.h"

namespace world {
class RoomItem;
}

// What a companion sees from where it is: the hero or the way to them, and items to smash.
namespace creatures {

class Companion;
class HeroBody;

bool CanSeeHero(const Companion& companion, const HeroBody& hero);  // never from another room

// Is there a wall between the companion and this position? Both must be in the hero's room.
bool IsWallBetween(const Companion& companion, engine::Vector2 position);

// Returns a straight line if the companion sees the hero. Otherwise, it flies to a corner where the hero has been, and
// takes the same way from there. Returns an empty path if all these corners are too far away.
PathFlight::Path FindPathToHero(const Companion& companion, const HeroBody& hero);

// Returns the nearest destructible item that is in front of the companion and not behind a wall. Null if there is none.
world::RoomItem* FindItemInSight(const Companion& companion);

// Returns all destructible items within this radius, and within half the angle to either side of the direction. The
// nearest one comes first. Walls don't matter.
std::vector<world::RoomItem*> FindItemsAhead(const Companion& companion, engine::Vector2 direction, float radius,
                                             float angle);

}  // namespace creatures

#pragma once
#include <map>
#include <vector>

#include "game/world/items/ItemType.h"
#include "game/world/rooms/ObstacleShadow.h"

namespace world {

class Room;

// Knows where a creature can't get by a leap or a dash, because something is in the way.
//
// Full obstacles stop everyone: walls and big props. Leapable obstacles only stop those who stay on the ground: low
// props and cliffs. Interactive items, such as chests, are in both lists.
//
// All areas are in the room's frame. They are larger than the obstacles by `targetThickness`, the radius of the
// creature. So the creature itself can be treated as a point.
class RoomObstacles {
 public:
  using Areas = std::vector<ObstacleArea>;

  explicit RoomObstacles(const Room& room) : room(room) {}
  void ClearCache();  // call it when the room's items have changed

  const Areas& GetFullObstacleAreas(float targetThickness);
  const Areas& GetLeapableObstacleAreas(float targetThickness);
  Areas GetWallAreas(float targetThickness) const;
  Areas GetCliffAreas(float targetThickness) const;

  // Returns everything that a creature can't reach from a point, up to a distance: the obstacles themselves, and their
  // shadows, which is the space behind them. A jumping creature can't land on a leapable obstacle either, but it can
  // land behind one.
  Areas GetObstacleAreasWithShadows(engine::Vector2 from, float distance, float targetThickness, bool isJumping);
  // Returns only the shadows.
  Areas GetObstacleShadows(engine::Vector2 from, float distance, float targetThickness, bool isJumping);

 private:
  void AddItems(Areas& areas, ItemType type, float targetThickness) const;

  const Room& room;
  std::map<float, Areas> full, leapable;  // cached by thickness
};

}  // namespace world

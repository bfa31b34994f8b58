#pragma once
#include <map>
#include <vector>

#include "game/world/items/ItemType.h"
#include "game/world/rooms/ObstacleShadow.h"

namespace world {

class Room;

// Knows where a creature can't get by a leap or a dash, because something is in the way. There are two lists of
// obstacles:
//
//                        items of the type   others   a dash   a leap
//   full obstacles       FullObstacle        walls    stops    stops
//   leapable obstacles   Obstacle            cliffs   stops    crosses it, but can't end on it
//
// Interactive items, such as chests, are in both lists. So they stop leaps, too.
//
// All areas are in the room's frame. They are larger than the obstacles by `bodyRadius`, the radius of the creature
// that leaps or dashes. So the creature itself can be treated as a point.
class RoomObstacles {
 public:
  using Areas = std::vector<ObstacleArea>;

  explicit RoomObstacles(const Room& room) : room(room) {}
  void ClearCache();  // call it when the room's items have changed

  const Areas& GetFullObstacleAreas(float bodyRadius);
  const Areas& GetLeapableObstacleAreas(float bodyRadius);

  // Returns everything that a creature can't reach from a point by a leap or, if `isLeap` is false, by a dash. These
  // are all obstacles, and the shadows of those that stop it: the space behind them, up to a distance from the point.
  Areas GetObstacleAreasWithShadows(engine::Vector2 from, float distance, float bodyRadius, bool isLeap);

 private:
  void AddItems(Areas& areas, ItemType type, float bodyRadius) const;
  void AddWalls(Areas& areas, float bodyRadius) const;
  void AddCliffs(Areas& areas, float bodyRadius) const;

  const Room& room;
  std::map<float, Areas> full, leapable;  // cached by `bodyRadius`
};

}  // namespace world

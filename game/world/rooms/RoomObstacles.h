#pragma once
#include <map>
#include <vector>

#include "game/combat/payloads/PlacedArea.h"
#include "game/world/items/ItemType.h"

namespace world {

class Room;

// The areas of a room that block a leap or a dash, in the room's frame and grown by the radius of the moving creature
// (`targetThickness`). Walls and big props stop everyone; low props and cliffs can be jumped over.
class RoomObstacles {
 public:
  using Areas = std::vector<combat::ObstacleArea>;

  explicit RoomObstacles(const Room& room) : room(room) {}
  void ClearCache();  // call it when the room's items have changed

  const Areas& GetFullObstacleAreas(float targetThickness);
  const Areas& GetLeapableObstacleAreas(float targetThickness);
  Areas GetWallAreas(float targetThickness) const;
  Areas GetCliffAreas(float targetThickness) const;

  // What the obstacles hide from a point, up to a distance. For jumpers, low obstacles hide nothing.
  std::vector<combat::PlacedArea> GetObstacleShadows(engine::Vector2 castShadowsFrom, float calculationRadius,
                                                     float targetThickness, bool isJumping);
  std::vector<combat::PlacedArea> GetObstacleAreasWithShadows(engine::Vector2 castShadowsFrom, float calculationRadius,
                                                              float targetThickness, bool isJumping);

 private:
  void AddItemAreas(Areas& areas, ItemType blockingType, float targetThickness) const;

  const Room& room;
  std::map<float, Areas> full, leapable;  // cached by thickness
};

combat::PlacedArea GetObstacleShadow(engine::Vector2 castShadowFrom, const combat::ObstacleArea& area,
                                     float calculationRadius);

}  // namespace world

#pragma once
#include <map>
#include <vector>

#include "game/combat/flight/PlacedArea.h"
#include "game/world/things/ItemType.h"

namespace world {

class Room;

// What blocks a leap or a dash through a room, as areas in the room's own frame, grown by the radius of who moves.
// Walls and big props stop everybody; low ones and the edges of raised floors can be jumped over.
class RoomObstacles {
 public:
  using Areas = std::vector<combat::ObstacleArea>;

  explicit RoomObstacles(const Room& room) : room(room) {}
  void Forget();  // what stands in the room has changed

  const Areas& GetFullObstacleAreas(float targetThickness);
  const Areas& GetLeapableObstacleAreas(float targetThickness);
  Areas GetWallAreas(float targetThickness) const;
  Areas GetCliffAreas(float targetThickness) const;

  // What the obstacles hide from a point, up to a distance. Who jumps sees behind the low ones.
  std::vector<combat::PlacedArea> GetObstacleShadows(engine::Vector2 castShadowsFrom, float calculationRadius,
                                                     float targetThickness, bool isJumping);
  std::vector<combat::PlacedArea> GetObstacleAreasWithShadows(engine::Vector2 castShadowsFrom, float calculationRadius,
                                                              float targetThickness, bool isJumping);

 private:
  void AddPlaces(Areas& areas, ItemType blocking, float targetThickness) const;

  const Room& room;
  std::map<float, Areas> full, leapable;  // by thickness
};

combat::PlacedArea GetObstacleShadow(engine::Vector2 castShadowFrom, const combat::ObstacleArea& area,
                                     float calculationRadius);

}  // namespace world

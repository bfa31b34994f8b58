#include "game/creatures/EvasiveLeap.h"

#include "game/foundation/geometry/ArcsInPolygon.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

using engine::Vector2;
using foundation::ArcsUnion;

Vector2 FindEvasiveLanding(Vector2 from, float range, const std::vector<world::ObstacleArea>& obstacles,
                           std::optional<Vector2> enemy, engine::Random& random) {
  // The leap can end anywhere on a circle around the creature, except on the arcs that are inside an obstacle.
  ArcsUnion blocked;
  for (const world::ObstacleArea& obstacle : obstacles) blocked.Add(foundation::ArcsInPolygon(obstacle, from, range));
  const ArcsUnion free = blocked.GetInverted();
  if (free.IsEmpty()) return from;

  const float angle =
      enemy ? free.NextAngleInside(foundation::DirToAngle(*enemy - from)) : free.RandomAngleInArcs(random);
  return from + foundation::AngleToDir(angle) * range;
}

}  // namespace creatures

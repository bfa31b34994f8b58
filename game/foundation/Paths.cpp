#include "game/foundation/Paths.h"

#include <stdexcept>

namespace foundation {

using engine::Vector2;

std::pair<Vector2, size_t> GetPathOffsetPoint(const std::vector<Vector2>& path, Vector2 point, size_t waypoint,
                                              float offset) {
  if (offset < 0) throw std::invalid_argument("Nothing moves backwards along its path");
  for (; waypoint < path.size(); ++waypoint) {
    const float distance = engine::Distance(point, path[waypoint]);
    point = engine::MoveTowards(point, path[waypoint], offset);
    offset -= distance;
    if (offset <= 0 || waypoint + 1 == path.size()) break;
  }
  return {point, waypoint};
}

}  // namespace foundation

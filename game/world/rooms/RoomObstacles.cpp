#include "game/world/rooms/RoomObstacles.h"

#include <algorithm>
#include <numeric>

#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"
#include "game/world/rooms/Room.h"

namespace world {

using engine::Vector2;

namespace {

constexpr engine::Vector2 unrotated{0, 1};

combat::ObstacleArea AreaAround(engine::Vector2 from, engine::Vector2 to, float thickness) {
  const engine::Vector2 u = engine::Normalized(to - from) * thickness;
  const engine::Vector2 s{-u.y, u.x};
  return {{}, unrotated, {from - u + s, to + u + s, to + u - s, from - u - s}};
}

// Adds the cliffs on the north side of a row of cells, or on the east side of a column. Adjoining edges are merged into
// one area.
void AddCliffs(RoomObstacles::Areas& areas, const RoomGrid& grid, int line, Direction side, float thickness) {
  const bool alongX = side == Direction::North;
  const int length = alongX ? grid.Width : grid.Height;
  int begin = -1;  // of the current cliff; -1 between cliffs
  const auto cell = [&](int index) { return alongX ? Cell{index, line} : Cell{line, index}; };
  const auto corner = [&](int index) {  // where the edge between this cell and the next line begins
    const float half = RoomGrid::BlueprintCellSize / 2.0f;
    return grid.Center(cell(index)) + (alongX ? engine::Vector2(-half, half) : engine::Vector2(half, -half));
  };
  for (int index = 0; index <= length; ++index) {
    const bool cliff = index < length && grid.IsCliff(cell(index), side);
    if (cliff && begin < 0) begin = index;
    if (cliff || begin < 0) continue;
    areas.push_back(AreaAround(corner(begin), corner(index), thickness));
    begin = -1;
  }
}

}  // namespace

void RoomObstacles::ClearCache() {
  full.clear();
  leapable.clear();
}

const RoomObstacles::Areas& RoomObstacles::GetFullObstacleAreas(float targetThickness) {
  const auto [entry, isNew] = full.try_emplace(targetThickness);
  if (isNew) {
    entry->second = GetWallAreas(targetThickness);
    AddItemAreas(entry->second, ItemType::FullObstacle, targetThickness);
  }
  return entry->second;
}

const RoomObstacles::Areas& RoomObstacles::GetLeapableObstacleAreas(float targetThickness) {
  const auto [entry, isNew] = leapable.try_emplace(targetThickness);
  if (isNew) {
    AddItemAreas(entry->second, ItemType::Obstacle, targetThickness);
    for (auto& cliff : GetCliffAreas(targetThickness)) entry->second.push_back(cliff);
  }
  return entry->second;
}

RoomObstacles::Areas RoomObstacles::GetWallAreas(float targetThickness) const {
  Areas areas;
  for (const engine::Box& box : room.File().WallColliders) {
    const engine::Vector2 centre{box.centre.x, box.centre.z};
    const float a = box.size.x / 2 + targetThickness, b = box.size.z / 2 + targetThickness;
    areas.push_back({{},
                     unrotated,
                     {centre + engine::Vector2(a, b), centre + engine::Vector2(a, -b), centre - engine::Vector2(a, b),
                      centre + engine::Vector2(-a, b)}});
  }
  return areas;
}

// Usable items block walkers and jumpers alike.
void RoomObstacles::AddItemAreas(Areas& areas, ItemType blockingType, float targetThickness) const {
  for (const RoomItemPlaceholder& placeholder : room.items) {
    if (placeholder.itemType != blockingType && placeholder.itemType != ItemType::Interactive) continue;
    const float a = placeholder.size.x / 2 + targetThickness, b = placeholder.size.y / 2 + targetThickness;
    const engine::Vector3 facing = placeholder.rotation * engine::forward;
    areas.push_back(
        {{placeholder.position.x, placeholder.position.z}, {facing.x, facing.z}, {{a, b}, {-a, b}, {-a, -b}, {a, -b}}});
  }
}

RoomObstacles::Areas RoomObstacles::GetCliffAreas(float targetThickness) const {
  const RoomGrid& grid = room.File().Grid;
  Areas areas;
  for (int y = 0; y + 1 < grid.Height; ++y) AddCliffs(areas, grid, y, Direction::North, targetThickness);
  for (int x = 0; x + 1 < grid.Width; ++x) AddCliffs(areas, grid, x, Direction::East, targetThickness);
  return areas;
}

std::vector<combat::PlacedArea> RoomObstacles::GetObstacleShadows(Vector2 castShadowsFrom, float calculationRadius,
                                                                  float targetThickness, bool isJumping) {
  std::vector<combat::PlacedArea> shadows;
  for (const auto& area : GetFullObstacleAreas(targetThickness))
    shadows.push_back(GetObstacleShadow(castShadowsFrom, area, calculationRadius));
  if (isJumping) return shadows;
  for (const auto& area : GetLeapableObstacleAreas(targetThickness))
    shadows.push_back(GetObstacleShadow(castShadowsFrom, area, calculationRadius));
  return shadows;
}

std::vector<combat::PlacedArea> RoomObstacles::GetObstacleAreasWithShadows(Vector2 castShadowsFrom,
                                                                           float calculationRadius,
                                                                           float targetThickness, bool isJumping) {
  std::vector<combat::PlacedArea> areas;
  for (const auto& area : GetLeapableObstacleAreas(targetThickness)) areas.push_back(area);
  for (const auto& area : GetFullObstacleAreas(targetThickness)) areas.push_back(area);
  for (const auto& area : GetObstacleShadows(castShadowsFrom, calculationRadius, targetThickness, isJumping))
    areas.push_back(area);
  return areas;
}

namespace {

// The vertices that limit the view to either side, the clockwise one first.
std::pair<Vector2, Vector2> Outermost(Vector2 from, const combat::ObstacleArea& area) {
  const auto vertices = area.Polygon().GetActualVertices(area.Position(), area.Direction());
  const Vector2 middle =
      std::accumulate(vertices.begin(), vertices.end(), Vector2{}) / static_cast<float>(vertices.size());
  const auto angle = [&](Vector2 vertex) { return foundation::GetClockwiseAngle(middle - from, vertex - from); };
  return {*std::ranges::min_element(vertices, {}, angle), *std::ranges::max_element(vertices, {}, angle)};
}

struct Line {
  Vector2 from, to;
};

Vector2 Crossing(Line a, Line b) {
  return foundation::LineLineIntersection2D(a.from, a.to, b.from, b.to).value_or(Vector2{});
}

}  // namespace

// The area between the two outermost rays. Its far side consists of two tangents to the circle, so it ends a little
// beyond the radius.
combat::PlacedArea GetObstacleShadow(Vector2 castShadowFrom, const combat::ObstacleArea& area,
                                     float calculationRadius) {
  const auto onCircle = [&](Vector2 direction) {
    return castShadowFrom + engine::Normalized(direction) * calculationRadius;
  };
  const auto tangentNear = [&](Vector2 point) {
    const Vector2 touched = onCircle(point - castShadowFrom);
    return Line{touched, touched + foundation::Rotate(touched - castShadowFrom, 90)};
  };
  const auto [first, second] = Outermost(castShadowFrom, area);
  const Line firstRay{first, onCircle(first - castShadowFrom)}, secondRay{second, onCircle(second - castShadowFrom)};
  const Vector2 chord = secondRay.to - firstRay.to;
  const Line firstTangent = tangentNear(firstRay.to + chord / 3),
             secondTangent = tangentNear(firstRay.to + chord * 2 / 3);
  const combat::Area::Points corners{second, first, Crossing(firstRay, firstTangent),
                                     Crossing(firstTangent, secondTangent), Crossing(secondTangent, secondRay)};
  constexpr float reach = 0;  // only attacks need it
  return {{}, unrotated, std::make_shared<combat::PolygonArea>(corners, reach)};
}

}  // namespace world

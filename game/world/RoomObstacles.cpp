/*
 * Turns a room's walls, items and floor edges into rectangles that block movement, each enlarged
 * on all sides by the thickness asked for. Walls and full obstacles go into one list, lower
 * obstacles and cliffs into the other. Both are worked out on first request and kept for each
 * thickness. They don't notice when the room's items change until Forget() is called, which also
 * ends the references handed out before.
 */
#include "game/world/RoomObstacles.h"

#include "game/world/Room.h"

namespace world {

namespace {

constexpr engine::Vector2 unturned{0, 1};

// Between two neighbouring cells the floor ends: at another floor, or along the side of a stair.
bool IsCliff(const RoomGrid& grid, int a, int b, bool alongX) {
  const int floorA = grid.floorBlueprint[static_cast<size_t>(a)], floorB = grid.floorBlueprint[static_cast<size_t>(b)];
  if (floorA >= 0 && floorB >= 0) return floorA != floorB;

  const auto isSideOfStair = [&](int cell) {
    const StairInfo& stair = grid.stairsBlueprint[static_cast<size_t>(cell)];
    // An edge along x lies beside a stair only if the stair runs in x. One that runs in y meets
    // the edge with its top or bottom, which is no cliff.
    return stair.IsStair() && !stair.IsCorner() && (alongX ? stair.direction.x : stair.direction.y) != 0;
  };
  // One cell must have a floor, so two stairs side by side have no cliff between them.
  return (floorA >= 0 && isSideOfStair(b)) || (floorB >= 0 && isSideOfStair(a));
}

combat::ObstacleArea AreaAround(engine::Vector2 from, engine::Vector2 to, float thickness) {
  // The area also reaches beyond both ends. From (0, 0) to (4, 0) with thickness 1, u is (1, 0)
  // and s is (0, 1), so the corners are (-1, 1), (5, 1), (5, -1) and (-1, -1).
  const engine::Vector2 u = engine::Normalized(to - from) * thickness;
  const engine::Vector2 s{-u.y, u.x};
  return {{}, unturned, {from - u + s, to + u + s, to + u - s, from - u - s}};
}

// Edges that follow each other become one area.
void AddCliffs(RoomObstacles::Areas& areas, const RoomGrid& grid, int line, bool alongX, float thickness) {
  const int length = alongX ? grid.Width : grid.Height;
  int begin = -1;
  const auto corner = [&](int place) {  // the upper one towards the next line, before the cell
    const float half = RoomGrid::BlueprintCellSize / 2.0f;
    return alongX ? grid.Center(place, line) + engine::Vector2(-half, half)
                  : grid.Center(line, place) + engine::Vector2(half, -half);
  };
  // Goes one place past the end, where `cliff` is false, to close a run that reaches the border.
  // With length 5 and cliffs at 2, 3 and 4, the run begins at 2 and is closed at 5 as one area.
  for (int place = 0; place <= length; ++place) {
    const bool cliff = place < length && (alongX ? IsCliff(grid, grid.Index(place, line), grid.Index(place, line + 1), true)
                                                 : IsCliff(grid, grid.Index(line, place), grid.Index(line + 1, place), false));
    if (cliff && begin < 0) begin = place;
    if (cliff || begin < 0) continue;
    areas.push_back(AreaAround(corner(begin), corner(place), thickness));
    begin = -1;
  }
}

}  // namespace

void RoomObstacles::Forget() {
  full.clear();
  leapable.clear();
}

const RoomObstacles::Areas& RoomObstacles::GetFullObstacleAreas(float targetThickness) {
  // The key is a float, so only exactly the same thickness finds an earlier result.
  const auto [entry, isNew] = full.try_emplace(targetThickness);
  if (isNew) {
    entry->second = GetWallAreas(targetThickness);
    AddPlaces(entry->second, ItemType::FullObstacle, targetThickness);
  }
  return entry->second;
}

const RoomObstacles::Areas& RoomObstacles::GetLeapableObstacleAreas(float targetThickness) {
  const auto [entry, isNew] = leapable.try_emplace(targetThickness);
  if (isNew) {
    AddPlaces(entry->second, ItemType::Obstacle, targetThickness);
    for (auto& cliff : GetCliffAreas(targetThickness)) entry->second.push_back(cliff);
  }
  return entry->second;
}

RoomObstacles::Areas RoomObstacles::GetWallAreas(float targetThickness) const {
  Areas areas;
  for (const engine::Box& box : room.File().WallColliders) {
    const engine::Vector2 centre{box.centre.x, box.centre.z};
    // Half the box plus the thickness: a wall of 4 by 1 with thickness 0.5 gives a = 2.5 and b =
    // 1.
    const float a = box.size.x / 2 + targetThickness, b = box.size.z / 2 + targetThickness;
    areas.push_back({{},
                     unturned,
                     {centre + engine::Vector2(a, b), centre + engine::Vector2(a, -b), centre - engine::Vector2(a, b),
                      centre + engine::Vector2(-a, b)}});
  }
  return areas;
}

// Things that can be used stop walkers and jumpers alike.
void RoomObstacles::AddPlaces(Areas& areas, ItemType blocking, float targetThickness) const {
  for (const RoomItemPlaceholder& place : room.items) {
    if (place.itemType != blocking && place.itemType != ItemType::Interactive) continue;
    const float a = place.size.x / 2 + targetThickness, b = place.size.y / 2 + targetThickness;
    // Unlike those of walls, these corners are relative to the place's position, and the facing
    // tells how they are turned.
    const engine::Vector3 facing = place.rotation * engine::forward;
    areas.push_back(
        {{place.position.x, place.position.z}, {facing.x, facing.z}, {{a, b}, {-a, b}, {-a, -b}, {a, -b}}});
  }
}

RoomObstacles::Areas RoomObstacles::GetCliffAreas(float targetThickness) const {
  const RoomGrid& grid = room.File().Grid;
  Areas areas;
  for (int y = 0; y + 1 < grid.Height; ++y) AddCliffs(areas, grid, y, true, targetThickness);
  for (int x = 0; x + 1 < grid.Width; ++x) AddCliffs(areas, grid, x, false, targetThickness);
  return areas;
}

}  // namespace world

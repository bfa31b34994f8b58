/*
 * Tests whether a built room can be played and has enough to see, and measures how far its doors
 * are from the packs. CheckRoom runs the rules in a fixed order, and the first broken one throws
 * through the Blueprint with a place in the drawing, so later rules can count on the earlier ones.
 * Most rules sample positions in the cells and ask the navigation mesh whether one can stand there
 * or get there from the entrance. DistancesToPacks judges nothing and works without a Blueprint.
 */
#include "tools/rooms/Check.h"

#include <set>

#include "engine/core/Text.h"
#include "engine/navigation/NavMesh.h"
#include "game/foundation/geometry/Ground.h"
#include "tools/rooms/Props.h"

namespace rooms {

using engine::Vector2;
using engine::Vector3;
using foundation::To3;
using world::Cell;
using world::RoomGrid;
using world::Side;

namespace {

constexpr int sharedSize = 8;     // cells; rooms that turn or branch must be interchangeable
constexpr int largestSquare = 4;  // cells; the largest square that may be empty
constexpr float landmarkDistance = 7;
constexpr float packSight = 7;  // the distance at which a pack notices the hero
// How near heroes must get to use something. From there they slide into a bonus room.
constexpr float useDistance = 2.5f;

// Keeps references to the blueprint and the room, so both must outlive it; CheckRoom uses it as a
// temporary. The mesh is its own.
class RoomCheck {
 public:
  RoomCheck(const Blueprint& blueprint, const BuiltRoom& built)
      : blueprint(blueprint), room(*built.room), grid(room.Grid), mesh(built.navigation) {}

  void Check() {
    // Comes first: from here on, a common room is known to have a door, and no side has two.
    // Entrance and CheckSize build on that.
    CheckDoors();
    CheckFloor();
    CheckItems();
    CheckPacks();
    CheckLandmarks();
    // Rooms of other types have no doors, so the rules about size and paths between doors don't
    // apply to them.
    if (room.Type != world::RoomTypes::Common) return CheckSpecial();
    CheckSize();
    CheckSquares();
    CheckPaths();
  }

 private:
  void CheckDoors() const {
    std::set<Side> sides;
    for (const world::Door& door : room.Doors) {
      const bool alongX = door.Side == Side::North || door.Side == Side::South;
      const float fromMiddle = std::abs(alongX ? door.LocalPosition.x : door.LocalPosition.y);
      // insert reports false if the side already has a door, so this catches both a door off the
      // middle and a second one.
      if (fromMiddle > 0.01f || !sides.insert(door.Side).second)
        FailAt(door.LocalPosition, "expected one door in the middle of the side");
    }
    // Common rooms need doors and the others must have none. Equal values mean a fault either way:
    // no doors in a common room, or doors in another.
    if (room.Doors.empty() == (room.Type == world::RoomTypes::Common))
      blueprint.Fail(1, room.Doors.empty() ? "expected a door" : "expected no door in a room of this type");
  }

  // All rooms that turn or branch have the same size. Straight ones may be longer, dead ends smaller.
  void CheckSize() const {
    const bool isStraight = room.Doors.size() == 2 && room.Doors[1].Side == world::OppositeSide(room.Doors[0].Side);
    const bool isDeadEnd = room.Doors.size() == 1;
    if (isStraight) {
      // Looks at the first door alone, so a north door has to be listed before the south one.
      const bool alongY = room.Doors[0].Side == Side::North;
      // Width is measured across the way through: a room from west to east with 12 x 8 cells has
      // width 8 and length 12.
      const int width = alongY ? grid.Width : grid.Height, length = alongY ? grid.Height : grid.Width;
      if (width != sharedSize || length < sharedSize)
        blueprint.Fail(1, "expected a straight room to be 8 cells wide and at least as long");
    } else if (isDeadEnd) {
      if (grid.Width > sharedSize || grid.Height > sharedSize)
        blueprint.Fail(1, "expected a dead end to have at most 8 x 8 cells");
    } else if (grid.Width != sharedSize || grid.Height != sharedSize) {
      blueprint.Fail(1, "expected 8 x 8 cells");
    }
  }

  // Every part of the floor must be reachable.
  void CheckFloor() const {
    for (const Cell cell : grid.Cells()) {
      // A negative floor means that there is nothing to stand on.
      if (grid.FloorAt(cell) < 0) continue;
      bool isReached = false;
      for (Vector2 position : PositionsIn(cell)) {
        if (!mesh.Contains(To3(position))) continue;
        // One walkable position that is cut off is enough to fail, even if the rest of its cell
        // can be reached.
        if (!HasPath(Entrance(), To3(position))) FailAt(position, "expected a path to here");
        isReached = true;
      }
      // A cell without any walkable position is accepted only if something stands there that
      // explains it.
      if (!isReached && !HasObstacleIn(cell)) blueprint.FailAt(cell, "expected a floor that can be walked on");
    }
  }

  void CheckItems() const {
    for (const world::RoomItemPlaceholder& item : room.Items) {
      if (item.itemType != world::ItemType::Interactive) continue;
      const Vector2 position{item.position.x, item.position.z};
      // The path may end 2.5 units short, since the hero doesn't have to stand on the item itself.
      if (!HasPath(Entrance(), To3(position), useDistance))
        FailAt(position, "expected a path to the interactive item here");
      // The second number of the size is the extent along z.
      const engine::Box itemBox{item.position, {item.size.x, 10, item.size.y}};
      // The wall colliders must not contain the item's own, or it would be in its own way.
      if (std::ranges::any_of(room.WallColliders, [&](const engine::Box& other) { return other.Intersects(itemBox); }))
        FailAt(position, "expected nothing else in the place of an interactive item");
    }
  }

  void CheckPacks() const {
    for (const world::MonsterSpawn& pack : room.Spawns) {
      for (const auto* positions : {&pack.positions, &pack.zergPositions}) {
        for (Vector2 position : *positions) {
          if (!HasPath(Entrance(), To3(position))) FailAt(position, "expected a path to the monster here");
        }
      }
    }
  }

  // Rooms without doors are judged from the place where the player appears.
  Vector3 Entrance() const { return To3(room.Doors.empty() ? room.PlayerSpawn : room.Doors[0].LocalPosition); }

  bool HasObstacleIn(Cell cell) const {
    // Items of all types count here, not just interactive ones, if their middle is less than a
    // cell away.
    return HasColliderIn(cell, 1) || std::ranges::any_of(room.Items, [&](const world::RoomItemPlaceholder& item) {
             return engine::Distance(grid.Center(cell), {item.position.x, item.position.z}) < cellSize;
           });
  }

  bool HasPath(Vector3 from, Vector3 to, float tolerance = 0.1f) const {
    if (engine::Distance(from, to) < tolerance) return true;
    std::vector<Vector3> corners;
    mesh.FindPath(from, to, corners);
    // The last corner is compared with the goal, so a path that only leads part of the way doesn't
    // count.
    return !corners.empty() && engine::Distance(corners.back(), to) < tolerance;
  }

  void CheckSquares() const {
    // Testing 5 x 5 is enough, because every larger empty square contains one of that size.
    const int size = largestSquare + 1;
    for (const Cell cell : grid.Cells()) {
      if (grid.FloorAt(cell) >= 0 && IsLevel(cell, size) && !HasColliderIn(cell, size))
        blueprint.FailAt({cell.x, cell.y + size - 1},
                         "expected no empty square of more than 4 x 4 cells: there would be nothing to see");
    }
  }

  bool IsLevel(Cell cell, int size) const {
    // Goes through the square row by row: with size 5, i = 7 is the cell 2 to the east and 1 to
    // the north. A hole has another value than a floor and so isn't level.
    for (int i = 0; i < size * size; ++i) {
      if (grid.FloorAt({cell.x + i % size, cell.y + i / size}) != grid.FloorAt(cell)) return false;
    }
    return true;
  }

  // In a square of `size` x `size` cells that begins at the given one.
  bool HasColliderIn(Cell cell, int size) const {
    // Steps from the middle of the first cell to the middle of the square: 2 cells for size 5,
    // none for size 1.
    const float half = static_cast<float>(size - 1) / 2;
    const Vector2 middle = grid.Center(cell) + Vector2(half, half) * cellSize;
    // Slightly narrower than the cells, so that a collider which only touches the border isn't
    // counted.
    const float width = static_cast<float>(size) * cellSize - 0.1f;
    const engine::Box square{To3(middle), {width, 10, width}};
    return std::ranges::any_of(room.WallColliders, [&](const engine::Box& box) { return box.Intersects(square); });
  }

  void CheckLandmarks() const {
    for (const Cell cell : grid.Cells()) {
      for (Vector2 position : PositionsIn(cell)) {
        if (mesh.Contains(To3(position)) && !HasLandmark(position))
          FailAt(position, "expected a wall, a post or a light within 7 units");
      }
    }
  }

  bool HasLandmark(Vector2 position) const {
    // Sizes are full widths, hence the doubling. Walls are sought in a square and may be up to 9.9
    // units away at its corners, while decorations are measured by their true distance.
    const engine::Box area{To3(position), {landmarkDistance * 2, 10, landmarkDistance * 2}};
    return std::ranges::any_of(room.WallColliders, [&](const engine::Box& wall) { return wall.Intersects(area); }) ||
           std::ranges::any_of(room.Decorations, [&](const world::RoomDecoration& decoration) {
             return IsLandmark(decoration) &&
                    engine::Distance(position, {decoration.position.x, decoration.position.z}) < landmarkDistance;
           });
  }

  // In common rooms, props that are scattered on the floor don't count, unless they are lights. In special halls, where
  // the hero comes to fight, everything counts.
  bool IsLandmark(const world::RoomDecoration& decoration) const {
    const Props& props = PropsOf(room.Theme);
    const auto isOneOf = [&](const std::vector<std::string>& names) {
      // The slash makes the whole file name match, so that "lamp" doesn't also find "big_lamp".
      return std::ranges::any_of(names, [&](const std::string& name) { return decoration.path.ends_with("/" + name); });
    };
    return room.Type != world::RoomTypes::Common || isOneOf(props.lights) || !isOneOf(props.scattered);
  }

  // Every path through the room must lead past a pack.
  void CheckPaths() const {
    for (const world::Door& from : room.Doors) {
      for (const world::Door& to : room.Doors) {
        // Comparing the indices takes each pair of doors once and no door with itself: four doors
        // make six paths.
        if (from.Index < to.Index && !PassesPack(from.LocalPosition, to.LocalPosition))
          FailAt(from.LocalPosition, fmt::format("expected a pack on the path from here to the {} door",
                                                 engine::Lowered(engine::NameOf(to.Side))));
      }
    }
  }

  bool PassesPack(Vector2 from, Vector2 to) const {
    std::vector<Vector3> corners;
    mesh.FindPath(To3(from), To3(to), corners);
    Vector3 begin = To3(from);
    for (const Vector3& end : corners) {
      // Samples each stretch of the path at tenths of its length, so a stretch of 20 units is
      // tested every 2 units.
      for (float fraction = 0; fraction <= 1; fraction += 0.1f) {
        const Vector3 position = Lerp(begin, end, fraction);
        for (const world::MonsterSpawn& pack : room.Spawns) {
          // Measured in a straight line, not along the path.
          if (engine::Distance(position, To3(pack.position)) < packSight) return true;
        }
      }
      begin = end;
    }
    // An empty path ends here too, so doors that aren't connected are reported as lacking a pack.
    return false;
  }

  void CheckSpecial() const {
    if (room.Spawns.empty()) blueprint.Fail(1, "expected a pack");
  }

  // The middle of the cell and its eight neighbours, 1 unit apart: i = 0 is (-1, -1) from the
  // middle, 4 the middle itself and 8 is (1, 1). These are units, not cells.
  std::array<Vector2, 9> PositionsIn(Cell cell) const {
    std::array<Vector2, 9> positions;
    for (int i = 0; i < 9; ++i) positions[static_cast<size_t>(i)] = grid.Center(cell) + Vector2(i % 3 - 1, i / 3 - 1);
    return positions;
  }

  [[noreturn]] void FailAt(Vector2 position, std::string_view fault) const {
    // Doors lie on the rim, where the cell can fall just outside the grid. Clamping keeps the
    // reported place within the drawing: column index 8 becomes 7 in a room 8 cells wide.
    const Cell cell = grid.CellAt(position);
    blueprint.FailAt({std::clamp(cell.x, 0, grid.Width - 1), std::clamp(cell.y, 0, grid.Height - 1)}, fault);
  }

  static constexpr float cellSize = RoomGrid::cellSize;

  const Blueprint& blueprint;
  const world::RoomFile& room;
  const RoomGrid& grid;
  const engine::NavMesh mesh;
};

}  // namespace

void CheckRoom(const Blueprint& blueprint, const BuiltRoom& built) {
  RoomCheck(blueprint, built).Check();
}

// Gives the length of the way to the nearest pack for each door, in the order of the doors.
// Without packs the result is empty, so check that before using a door's index.
std::vector<float> DistancesToPacks(const world::RoomFile& room, std::span<const std::byte> navigation) {
  const engine::NavMesh mesh(navigation);
  std::vector<float> distances;
  if (room.Spawns.empty()) return distances;
  for (const world::Door& door : room.Doors) {
    // Also the largest distance that can be returned.
    float nearest = 1000;
    for (const world::MonsterSpawn& pack : room.Spawns) {
      std::vector<Vector3> corners;
      mesh.FindPath(To3(door.LocalPosition), To3(pack.position), corners);
      Vector3 position = To3(door.LocalPosition);
      float distance = 0;
      // exchange hands out the previous corner while moving on to the next. Starting at (0, 0),
      // the corners (3, 0) and (3, 4) add up to 3 + 4 = 7.
      for (const Vector3& corner : corners) distance += engine::Distance(std::exchange(position, corner), corner);
      nearest = std::min(nearest, distance);
    }
    distances.push_back(nearest);
  }
  return distances;
}

}  // namespace rooms

/*
 * Describes a room as triangles to walk on and boxes that block, and bakes a navigation mesh from
 * them. GroundBuilder goes through the grid for floors, stairs and cliffs, then adds ground behind
 * the doors and obstacles for walls and items. It only reads the room, so doors, wall colliders
 * and items must be complete before BakeRoom is called.
 */
#include "tools/rooms/RoomNavMesh.h"

#include "tools/rooms/Scan.h"

namespace rooms {

using engine::Vector2;
using engine::Vector3;
using world::ItemType;
using world::RoomGrid;

namespace {

// Used both for baking and for the ground behind doors, which is longer by this margin. The two
// must agree.
constexpr float bodyRadius = 0.8f;
constexpr float cellSize = RoomGrid::cellSize;
constexpr int stairPieces = 12;  // per side of a cell: fine enough for the curve of the steps

class GroundBuilder {
 public:
  explicit GroundBuilder(const world::RoomFile& room) : room(room), grid(room.Grid) {}

  engine::NavGround Build() {
    for (const world::Cell cell : grid.Cells()) {
      // A negative floor means that the cell has no level ground.
      if (grid.FloorAt(cell) >= 0) AddFloor(grid.Center(cell), {cellSize, cellSize});
      if (grid.StairAt(cell).IsStair()) AddStair(grid.Center(cell));
      // Two sides are enough: the west and south sides of a cell are the east and north sides of
      // its neighbours, so each edge is visited once.
      for (world::Direction side : {world::Direction::East, world::Direction::North}) {
        if (grid.IsCliff(cell, side)) AddCliff(grid.Center(cell), ToVector(side));
      }
    }
    for (const world::Door& door : room.Doors) AddNeighbour(door);
    for (const engine::Box& wall : room.WallColliders)
      Block({wall.centre.x, wall.centre.z}, {wall.size.x, wall.size.z});
    for (const auto& item : room.Items) {
      // Paths may lead through destructible items, as through those that are no obstacle.
      if (item.itemType != ItemType::NonObstacle && item.itemType != ItemType::Destructible)
        Block({item.position.x, item.position.z}, item.size);
    }
    // Moves the result out, so a builder can be used only once.
    return std::move(ground);
  }

 private:
  void AddFloor(Vector2 centre, Vector2 size) {
    const float height = grid.GetHeightAtLocalPosition(centre, flatStairs);
    AddQuad(centre - size / 2, centre + size / 2, [&](Vector2) { return height; });
  }

  void AddStair(Vector2 centre) {
    const float step = cellSize / stairPieces;
    const Vector2 corner = centre - Vector2(cellSize, cellSize) / 2;
    // Slightly inside the cell, because its edge belongs to the next one.
    const auto height = [&](Vector2 position) {
      return grid.GetHeightAtLocalPosition(centre + (position - centre) * 0.999f);
    };
    for (int x = 0; x < stairPieces; ++x) {
      for (int y = 0; y < stairPieces; ++y)
        AddQuad(corner + Vector2(x, y) * step, corner + Vector2(x + 1, y + 1) * step, height);
    }
  }

  template <class Height>
  void AddQuad(Vector2 low, Vector2 high, Height height) {
    // Both triangles, a-b-c and a-c-d, turn the same way round. This holds as long as low is the
    // smaller corner on both axes; swapping just one axis would turn them over. The height is
    // asked for at each corner, which lets stairs slope while floors stay level.
    const Vector2 a = low, b{low.x, high.y}, c = high, d{high.x, low.y};
    for (Vector2 corner : {a, b, c, a, c, d}) ground.triangles.push_back({corner.x, height(corner), corner.y});
  }

  // The mesh continues for one cell behind each door, so that creatures have ground under their feet when they change
  // rooms. This includes the margin that baking removes at its end.
  void AddNeighbour(const world::Door& door) {
    const Vector2 outwards = world::SideToDir(door.Side);
    const float depth = cellSize + bodyRadius;
    // Two cells wide along the wall and one cell plus the margin deep.
    const Vector2 size = door.Side == world::Side::North || door.Side == world::Side::South
                             ? Vector2(2 * cellSize, depth)
                             : Vector2(depth, 2 * cellSize);
    // Shifted outwards by half its depth, so that it begins exactly at the door.
    AddFloor(door.LocalPosition + outwards * (depth / 2), size);
  }

  void AddCliff(Vector2 centre, Vector2 towards) {
    // Swapping the components gives the direction of the edge: (1, 0) becomes (0, 1), and the box
    // is 0.2 wide and a cell long. This relies on directions that aren't negative, or the size
    // would be negative too.
    const Vector2 along{towards.y, towards.x};
    Block(centre + towards * (cellSize / 2), towards * 0.2f + along * cellSize);
  }

  void Block(Vector2 position, Vector2 size) {
    // Reaches from -50 to 50, so it blocks at whatever height the floor is.
    ground.obstacles.push_back({{position.x, 0, position.y}, {size.x, 100, size.y}});
  }

  const world::RoomFile& room;
  const RoomGrid& grid;
  engine::NavGround ground;
};

}  // namespace

engine::NavGround GroundOf(const world::RoomFile& room) {
  return GroundBuilder(room).Build();
}

std::vector<std::byte> BakeRoom(const world::RoomFile& room) {
  return engine::BakeNavMesh(GroundOf(room), bodyRadius);
}

}  // namespace rooms

#include "tools/rooms/Masonry.h"

#include <numeric>
#include <set>

#include "game/config/DungeonThemes.h"
#include "game/world/rooms/Side.h"
#include "game/world/scenery/StoneFace.h"
#include "game/world/scenery/StoneFloor.h"
#include "game/world/scenery/StoneStair.h"
#include "game/world/scenery/Stonework.h"
#include "game/world/scenery/WoodenBridge.h"
#include "game/world/scenery/dressing/Dressing.h"
#include "tools/rooms/HiddenTriangles.h"
#include "tools/rooms/Scan.h"

namespace rooms {

using engine::Matrix;
using engine::Rotation;
using engine::Vector2;
using world::BarrierType;
using world::Cell;
using world::Direction;
using world::RoomGrid;
using world::StairInfo;
using world::Stonework;

namespace {

// As seen from a piece that isn't turned.
constexpr Direction ahead = Direction::North, left = Direction::West, right = Direction::East,
                    aheadLeft = Direction::NorthWest, aheadRight = Direction::NorthEast;

class StoneBuilder {
 public:
  StoneBuilder(RoomGrid& grid, config::Theme theme, engine::Random& random)
      : grid(grid),
        theme(theme),
        hasRivers(config::HasRivers(theme)),
        isLow(LowWalls(grid)),
        wallNumbers(WallNumbers(grid)),
        stone(theme),
        stoneFloor(theme),
        dressing(theme),
        random(random),
        surfaceRandom(random) {}

  // Land between rivers, with bridges for doors.
  engine::Mesh BuildBanks() {
    for (const Cell cell : grid.Cells()) {
      if (grid.FloorAt(cell) >= 0 && !IsBridge(cell)) {
        if (theme == config::Theme::Plains)
          AddMeadow(cell);
        else
          AddQuay(cell);
      }
      AddStair(cell);
    }
    for (const world::Door& door : FindDoors(grid)) {
      const Vector2 middle = door.LocalPosition - world::SideToDir(door.Side) * (RoomGrid::cellSize / 2.0f);
      Add(world::HalfBridge(random.Next(Stonework::variants)), middle, 0, static_cast<int>(door.Side));
    }
    return std::move(mesh);
  }

  engine::Mesh Build() {
    for (const Cell cell : grid.Cells()) {
      if (!grid.IsWall(cell)) continue;
      const size_t first = mesh.vertices.size();
      AddWall(cell);
      AssignToWall(first, cell);
    }
    placed.clear();
    for (const Cell cell : grid.Cells()) {
      if (grid.FloorAt(cell) >= 0) AddFloor(cell);
      AddStair(cell);
    }
    for (const CellBlock& block : FloorBlocks(grid)) {
      const Vector2 size = block.Size();
      Add(stoneFloor.Ground(size.x, size.y), block.Centre(grid), HeightOf(block.first));
    }
    AddPaths();
    return std::move(mesh);
  }

  // The sides of a wall that are revealed when the next wall sinks.
  engine::Mesh BuildInsides() {
    mesh = {};
    for (const Cell cell : grid.Cells()) {
      if (!grid.IsWall(cell)) continue;
      const size_t first = mesh.vertices.size();
      for (int turn = 0; turn < 4; ++turn) {
        const Cell next = cell.Towards(Turned(ahead, turn));
        if (!grid.IsWall(next) || IsSameWall(cell, next)) continue;
        Add(stone.CutSurface(surfaceRandom.Next(Stonework::variants)), cell, GroundOf(cell) - DepthOf(cell), turn);
      }
      AssignToWall(first, cell);
    }
    return std::move(mesh);
  }

 private:
  struct Piece {
    BarrierType type;
    int turn;  // clockwise, in quarter turns
  };
  struct Placed {
    BarrierType type;
    int variant;
  };

  float HeightOf(Cell cell) const { return grid.GetHeightAtLocalPosition(grid.Center(cell), flatStairs); }

  void Add(const engine::Mesh& piece, Vector2 position, float height, int turn = 0) {
    mesh.Add(piece, Matrix::FromTransform({position.x, height, position.y},
                                          Rotation::Euler(0, 90.0f * static_cast<float>(turn), 0)));
  }
  void Add(const engine::Mesh& piece, Cell cell, float height, int turn = 0) {
    Add(piece, grid.Center(cell), height, turn);
  }

  void AssignToWall(size_t firstVertex, Cell wall) {
    for (size_t i = firstVertex; i < mesh.vertices.size(); ++i)
      mesh.vertices[i].part = PartOfWall(wallNumbers[grid.Index(wall)]);
  }

  // Neighbours of the same type never look alike.
  int ChooseVariant(Cell cell, BarrierType type) {
    std::vector<int> variants(Stonework::variants);
    std::iota(variants.begin(), variants.end(), 0);
    for (int turn = 0; turn < 4; ++turn) {
      const auto neighbour = placed.find(cell.Towards(Turned(ahead, turn)));
      if (neighbour != placed.end() && neighbour->second.type == type) std::erase(variants, neighbour->second.variant);
    }
    const int variant = variants[static_cast<size_t>(random.Next(static_cast<int>(variants.size())))];
    placed[cell] = {type, variant};
    return variant;
  }

  // Returns the first type of piece that fits, and how it must be turned.
  template <class Pattern>
  static std::optional<Piece> FindPiece(std::initializer_list<BarrierType> types, Pattern fits) {
    for (BarrierType type : types) {
      for (int turn = 0; turn < 4; ++turn) {
        if (fits(type, turn)) return Piece{type, turn};
      }
    }
    return {};
  }

  std::optional<Piece> FindWall(Cell cell) const {
    using enum BarrierType;
    return FindPiece({Straight, Convex, Concave}, [&](BarrierType type, int turn) {
      const auto wall = [&](Direction side) { return grid.IsWall(cell.Towards(Turned(side, turn))); };
      if (type == Straight) return wall(left) && wall(right) && !wall(ahead);
      if (type == Convex) return !wall(left) && !wall(aheadLeft) && !wall(ahead);
      return wall(ahead) && wall(right) && !wall(aheadRight);
    });
  }

  void AddWall(Cell cell) {
    const auto piece = FindWall(cell);
    const float depth = DepthOf(cell);
    if (piece) {
      Add(stone.Wall(piece->type, ChooseVariant(cell, piece->type)), cell,
          WallHeight(cell, *piece) - depth - LedgeOffset(piece->turn), piece->turn);
    } else {
      Add(stone.Rock(), cell, -depth);
    }
    for (int turn = 0; turn < 4; ++turn) {
      const Cell neighbour = cell.Towards(Turned(ahead, turn));
      if (grid.IsWall(neighbour) || (piece && Covers(*piece, turn))) continue;
      AddFace(stone.Face(random.Next(Stonework::variants)), cell, HeightOf(neighbour) - depth, turn);
    }
    AddTop(cell, GroundOf(cell) - depth);
  }

  // Where two faces meet at an angle, their ledges overlap. They would flicker if they were level.
  static float LedgeOffset(int turn) { return turn % 2 == 0 ? 0 : 0.003f; }

  // Adds a face on a side that the cell's own piece doesn't cover. It is moved a little, so that the edges of its
  // blocks aren't level with those of another face around the corner. They would flicker.
  void AddFace(const engine::Mesh& face, Cell cell, float height, int turn) {
    const float offset = world::StoneFace::offsetStep * (turn % 2 == 0 ? 1 : 2) / 3;
    Add(face, grid.Center(cell) + world::Turned({0, 1}, turn) * offset, height - LedgeOffset(turn), turn);
  }

  void AddTop(Cell cell, float height) {
    constexpr float edge = 4.02f;  // above the floor; Stonework::CutSurface() ends there, too
    const auto continues = [&](Cell next) { return IsSameWall(cell, next); };
    Add(stone.Top(ReliefOf(cell, edge, 1, continues), surfaceRandom.Next(), isLow[grid.Index(cell)]), cell, height);
  }

  // Surfaces that continue over several cells rise from their edges. Neighbouring cells share their corners, so there
  // are no gaps.
  template <class Continues>
  static std::array<engine::Vector3, 9> ReliefOf(Cell cell, float height, float steepness, Continues continues) {
    std::array<engine::Vector3, 9> relief;
    for (int i = 0; i < 9; ++i) {
      const int x = i % 3 - 1, y = i / 3 - 1;
      const bool rises =
          continues({cell.x + x, cell.y}) && continues({cell.x, cell.y + y}) && continues({cell.x + x, cell.y + y});
      engine::Vector3 offset = Relief(2 * cell.x + x, 2 * cell.y + y) * (rises ? 1.0f : 0.0f);
      offset.y *= steepness;
      relief[static_cast<size_t>(i)] =
          engine::Vector3{static_cast<float>(x), 0, static_cast<float>(y)} * (RoomGrid::cellSize / 2.0f) +
          engine::Vector3{0, height, 0} + offset;
    }
    return relief;
  }

  float DepthOf(Cell wall) const { return isLow[grid.Index(wall)] ? lowWallDepth : 0; }
  bool IsSameWall(Cell cell, Cell next) const {
    return grid.Has(next) && wallNumbers[grid.Index(next)] == wallNumbers[grid.Index(cell)];
  }
  float GroundOf(Cell wall) const {
    const auto piece = FindWall(wall);
    return piece ? WallHeight(wall, *piece) : 0;
  }

  // How far a point of the rock is moved from its position on a regular grid of half cells.
  static engine::Vector3 Relief(int x, int y) {
    engine::Random random(x * 7919 + y * 104729);
    return {random.Range(-0.4f, 0.4f), random.Range(0.1f, 0.45f), random.Range(-0.4f, 0.4f)};
  }

  // Whether a piece has a face on this side of its cell, counted clockwise from the north.
  static bool Covers(const Piece& piece, int side) {
    const bool isAhead = side == piece.turn, isLeft = side == (piece.turn + 3) % 4;
    if (piece.type == BarrierType::Straight) return isAhead;
    return piece.type == BarrierType::Convex && (isAhead || isLeft);
  }

  // A wall stands at the height of the floor that it faces, a corner at that of the lowest floor.
  float WallHeight(Cell cell, const Piece& piece) const {
    const auto height = [&](Direction side) { return HeightOf(cell.Towards(Turned(side, piece.turn))); };
    if (piece.type == BarrierType::Straight) return height(ahead);
    if (piece.type == BarrierType::Concave) return height(aheadRight);
    return std::min({height(ahead), height(left), height(aheadLeft)});
  }

  void AddFloor(Cell cell) {
    const float height = HeightOf(cell);
    const int turn = random.Next(4);
    Add(stoneFloor.Slabs(random.Next(Stonework::variants)), cell, height, turn);
    AddCliffs(cell, height);
  }

  void AddMeadow(Cell cell) {
    constexpr float steepness = -0.12f;  // so slight that creatures can walk over it as if it were flat
    const float height = HeightOf(cell);
    const auto continues = [&](Cell next) { return grid.FloorAt(next) == grid.FloorAt(cell) && !IsBridge(next); };
    Add(stone.Top(ReliefOf(cell, 0, steepness, continues), random.Next()), cell, height);
    AddCliffs(cell, height);
  }

  void AddQuay(Cell cell) {
    const float height = HeightOf(cell);
    Add(stoneFloor.Ground(RoomGrid::cellSize, RoomGrid::cellSize), cell, height);
    Add(stoneFloor.Slabs(random.Next()), cell, height, surfaceRandom.Next(4));
    AddCliffs(cell, height);
  }

  void AddCliffs(Cell cell, float height) {
    using enum BarrierType;
    const auto cliff = FindPiece({Straight, Concave, Convex}, [&](BarrierType type, int turn) {
      const auto drops = [&](Direction side) { return IsDrop(cell, cell.Towards(Turned(side, turn))); };
      if (type == Straight) return !drops(left) && !drops(right) && drops(ahead);
      if (type == Concave) return !drops(right) && !drops(ahead) && drops(aheadRight);
      return drops(left) && drops(aheadLeft) && drops(ahead);
    });
    const float foot = height - RoomGrid::floorStep;
    if (cliff) {
      Add(stone.Cliff(cliff->type, ChooseVariant(cell, cliff->type)), cell, foot - LedgeOffset(cliff->turn),
          cliff->turn);
    }
    for (int turn = 0; turn < 4; ++turn) {
      if (!IsDrop(cell, cell.Towards(Turned(ahead, turn))) || (cliff && Covers(*cliff, turn))) continue;
      AddFace(stone.Cliff(Straight, random.Next(Stonework::variants)), cell, foot, turn);
    }
  }

  // Paths lead from each door straight to the middle of the room, or to the first obstacle on the way.
  void AddPaths() {
    std::map<Cell, std::set<int>> turns;  // directions of the path at each point where four cells meet
    const Cell middle{grid.Width / 2, grid.Height / 2};
    for (const world::Door& door : FindDoors(grid)) {
      const int out = static_cast<int>(door.Side), in = (out + 2) % 4;
      const Vector2 begin = (door.LocalPosition - grid.Offset()) / RoomGrid::cellSize + Vector2(0.5f, 0.5f);
      Cell at{static_cast<int>(std::round(begin.x)), static_cast<int>(std::round(begin.y))};
      const int level = LevelTowards(at, in);
      while (at != middle && LevelTowards(at, in) == level) {
        turns[at].insert(in);
        at = at.Towards(Turned(ahead, in));
        turns[at].insert(out);
      }
    }
    for (const auto& [at, towards] : turns) AddPath(at, towards);
  }

  void AddPath(Cell at, const std::set<int>& turns) {
    const int first = *turns.begin(), last = *turns.rbegin();
    const bool isStraight = turns.size() == 2 && last - first == 2;
    const bool isCrossing = turns.size() > 1 && !isStraight;
    const bool isDoor = at.x == 0 || at.y == 0 || at.x == grid.Width || at.y == grid.Height;
    const Vector2 position = grid.Center(at) - Vector2(1, 1) * (RoomGrid::cellSize / 2.0f);
    const float height = HeightOf(BesidePath(at, first).first);
    for (int turn : turns)
      Add(dressing.Path(isCrossing ? world::Dressing::crossingReach : 0, surfaceRandom.Next()), position, height, turn);
    if (isCrossing) Add(dressing.Crossing(surfaceRandom.Next()), position, height, first);
    if (turns.size() == 1 && !isDoor) Add(dressing.End(surfaceRandom.Next()), position, height, first);
  }

  // The cells to the right and left of a step that starts at the lower left corner of `at`.
  static std::pair<Cell, Cell> BesidePath(Cell at, int turn) {
    const Cell around[] = {at, {at.x, at.y - 1}, {at.x - 1, at.y - 1}, {at.x - 1, at.y}};
    return {around[turn], around[(turn + 3) % 4]};
  }
  int LevelTowards(Cell at, int turn) const {
    const auto [right, left] = BesidePath(at, turn);
    return grid.FloorAt(right) == grid.FloorAt(left) ? grid.FloorAt(right) : -1;
  }

  bool IsBridge(Cell cell) const { return hasRivers && grid.IsOnBorder(cell); }

  // True if the floor ends there above a lower floor or a river, or beside a stair that starts lower.
  bool IsDrop(Cell cell, Cell next) const {
    if (hasRivers && (grid.IsWall(next) || IsBridge(next))) return true;
    if (!grid.Has(next) || grid.FloorAt(next) >= grid.FloorAt(cell)) return false;
    const StairInfo& stair = grid.StairAt(next);
    if (grid.FloorAt(next) >= 0) return true;
    if (!stair.IsStair() || (next.x != cell.x && next.y != cell.y)) return false;
    const bool passesCell = (next.x == cell.x ? stair.direction.y : stair.direction.x) == 0;
    return passesCell && stair.height < HeightOf(cell);
  }

  void AddStair(Cell cell) {
    StairInfo& stair = grid.StairAt(cell);
    if (stair.state != StairInfo::State::StairToBuild) return;
    stair.state = StairInfo::State::Stair;
    Add(world::StoneStair(theme, stair.type, random.Next(Stonework::variants)), cell, stair.height, TurnOf(stair));
  }

  // Unless they are turned, straight stairs lead up to the north, and concave ones up to the northeast. Convex ones
  // lead down to the northeast.
  static int TurnOf(const StairInfo& stair) {
    const Direction unturned = stair.type == BarrierType::Straight  ? ahead
                               : stair.type == BarrierType::Concave ? aheadRight
                                                                    : Direction::SouthWest;
    int turn = 0;
    while (!(ToVector(Turned(unturned, turn)) == stair.direction)) ++turn;
    return turn;
  }

  RoomGrid& grid;
  const config::Theme theme;
  const bool hasRivers;
  const std::vector<bool> isLow;
  const std::vector<int> wallNumbers;
  Stonework stone;
  world::StoneFloor stoneFloor;
  world::Dressing dressing;
  engine::Random& random;
  // For roofs and paths. Separate, so that they don't affect the items in the room.
  engine::Random surfaceRandom;
  engine::Mesh mesh;
  std::map<Cell, Placed> placed;  // so that neighbours differ; first the walls, then the cliffs
};

}  // namespace

engine::Mesh BuildStone(RoomGrid& grid, config::Theme theme, engine::Random& random) {
  StoneBuilder builder(grid, theme, random);
  if (config::HasRivers(theme)) return builder.BuildBanks();
  engine::Mesh stone = builder.Build();
  RemoveHiddenTriangles(stone, grid);
  stone.Add(builder.BuildInsides());
  return stone;
}

std::vector<engine::RoomWall> SinkingWalls(const RoomGrid& grid) {
  constexpr float drop = 3.7f;  // leaves a sill that can be seen, but doesn't hide the hero's feet
  const std::vector<int> numbers = WallNumbers(grid);
  const std::vector<bool> isLow = LowWalls(grid);
  std::vector<engine::RoomWall> walls;
  std::vector<engine::Vector3> begins;  // of each wall: the centre of its first cell
  for (const Cell cell : grid.Cells()) {
    if (!grid.IsWall(cell)) continue;
    const auto number = static_cast<size_t>(numbers[grid.Index(cell)]);
    const Vector2 centre = grid.Center(cell);
    const engine::Vector3 end{centre.x, 0, centre.y};
    if (number == walls.size()) {
      begins.push_back(end);
      walls.push_back({.drop = isLow[grid.Index(cell)] ? drop - lowWallDepth : drop});
    }
    walls[number].position = (begins[number] + end) / 2;
    walls[number].reach = engine::Distance(begins[number], end) / 2;
  }
  return walls;
}

}  // namespace rooms

#include "game/world/rooms/MarkTiles.h"

#include <algorithm>
#include <cmath>

#include "game/config/DungeonThemes.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/rooms/Room.h"

namespace world {

using engine::FloorMark;
using engine::Rect;
using engine::Vector2;

namespace {

// A square that contains the mark, whatever its shape and wherever it faces.
Rect SquareAround(const FloorMark& mark) {
  const float widest = std::max(mark.stripWidths.x, mark.stripWidths.y);
  const float reach = std::hypot(mark.outerRadius, widest / 2) + mark.softness;
  Rect square{0, 0, 2 * reach, 2 * reach};
  square.SetCentre(foundation::To2(mark.position));
  return square;
}

// Returns the height of the ground in the world.
float HeightAt(Vector2 point, const Room& room) {
  return room.LocalToWorld(room.WorldToLocal(foundation::To3(point))).y;
}

Cell CellOf(const Rect& area, const Room& room) {
  return room.File().Grid.CellAt(room.WorldToLocal(foundation::To3(area.Centre())));
}

// Walls between the hero and the camera sink into the ground. Only a low sill of rough rock remains, and the mark lies
// on top of it. Any other wall hides its tile.
bool IsOnSill(const Rect& area, const Room& room) {
  const RoomGrid& grid = room.File().Grid;
  const Cell cell = CellOf(area, room);
  return grid.Has(cell) && grid.IsWall(cell) && !config::HasRivers(room.Theme());
}

bool IsSloped(const Rect& area, const Room& room) {
  const RoomGrid& grid = room.File().Grid;
  const Cell cell = CellOf(area, room);
  return grid.Has(cell) && grid.StairAt(cell).state != StairInfo::State::None;
}

// The part of the mark on this area, which is within one cell of the room.
FloorMark TileOn(const Rect& area, const FloorMark& mark, const Room& room) {
  const Vector2 origin = foundation::To2(mark.position);
  FloorMark tile = mark;
  tile.tileStart = area.Min() - origin;
  tile.tileEnd = area.Max() - origin;
  if (IsOnSill(area, room)) {
    constexpr float sillHeight = 0.55f;
    tile.tileHeights.fill(sillHeight);
    return tile;
  }

  // The edge of a cell can be a cliff. So this measures just inside the corners, where the ground still belongs to it.
  constexpr float inwards = 0.001f;
  const Vector2 corners[] = {area.Min(), {area.MaxX(), area.y}, {area.x, area.MaxY()}, area.Max()};
  for (size_t i = 0; i < std::size(corners); ++i)
    tile.tileHeights[i] = HeightAt(engine::Lerp(corners[i], area.Centre(), inwards), room) - mark.position.y;
  return tile;
}

bool IsEven(const FloorMark& tile) {
  constexpr float tolerance = 0.01f;
  return std::ranges::all_of(tile.tileHeights, [](float height) { return std::abs(height) < tolerance; });
}

// Calls `visit` with each square of a grid that overlaps with this area, but only with the part within the area.
// `corner` is one of the corners in the grid.
template <class Visit>
void ForEachSquare(const Rect& area, Vector2 corner, float size, Visit visit) {
  const auto firstEdge = [size](float from, float edge) { return edge + std::floor((from - edge) / size) * size; };
  for (float x = firstEdge(area.x, corner.x); x < area.MaxX(); x += size) {
    for (float y = firstEdge(area.y, corner.y); y < area.MaxY(); y += size)
      visit(area.Intersection({x, y, size, size}));
  }
}

}  // namespace

std::vector<FloorMark> TilesOf(const FloorMark& mark, const Room& room) {
  std::vector<FloorMark> tiles;
  const auto addTile = [&](const Rect& area) { tiles.push_back(TileOn(area, mark, room)); };
  const Vector2 corner = room.RoomRect().Min();
  ForEachSquare(SquareAround(mark), corner, RoomGrid::cellSize, [&](const Rect& cell) {
    if (IsSloped(cell, room))
      ForEachSquare(cell, corner, Room::gridStep, addTile);  // stairs aren't equally steep everywhere
    else
      addTile(cell);
  });
  if (std::ranges::all_of(tiles, IsEven)) return {mark};
  return tiles;
}

}  // namespace world

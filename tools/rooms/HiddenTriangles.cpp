#include "tools/rooms/HiddenTriangles.h"

#include "tools/rooms/Scan.h"

namespace rooms {

using engine::Vector3;
using world::RoomGrid;

namespace {

constexpr float cellSize = RoomGrid::cellSize;
constexpr float wallTop = 3.9f;     // just below the edge of a wall's top
constexpr float rockHeight = 3.5f;  // all other stones in a wall are lower than the rock that fills it
constexpr float joint = 0.13f;      // how deep the camera sees into a wall
constexpr float downwards = -0.2f;
constexpr float underground = -0.2f;

class Viewer {
 public:
  explicit Viewer(const RoomGrid& grid) : grid(grid), isLow(LowWalls(grid)) {}

  bool Sees(const engine::Vertex* corners) const {
    const Vector3 a = corners[0].position, b = corners[1].position, c = corners[2].position;
    if (std::max({a.y, b.y, c.y}) < underground) return false;
    if (corners[0].normal.y < downwards || IsBetweenCells(a, b, c)) return false;
    return !IsInWall(a) || !IsInWall(b) || !IsInWall(c) || !IsInWall((a + b + c) / 3);
  }

 private:
  // The sides of the rock that fills the walls. They are covered by other walls, or by the stones of a wall's face.
  bool IsBetweenCells(Vector3 a, Vector3 b, Vector3 c) const {
    const float height = std::max({a.y, b.y, c.y}) - std::min({a.y, b.y, c.y});
    if (height < rockHeight) return false;  // a single stone
    const engine::Vector2 half = grid.Size() / 2;
    return OnEdge(a.x, b.x, c.x, half.x) || OnEdge(a.z, b.z, c.z, half.y);
  }
  static bool OnEdge(float a, float b, float c, float half) {
    constexpr float noise = 0.001f;
    const float edge = std::round((a + half) / cellSize) * cellSize - half;
    const auto isOnEdge = [edge](float position) { return std::abs(position - edge) < noise; };
    return isOnEdge(a) && isOnEdge(b) && isOnEdge(c) && std::abs(edge) < half - noise;
  }

  bool IsInWall(Vector3 position) const {
    for (float x : {-joint, joint}) {
      for (float z : {-joint, joint}) {
        const world::Cell cell = grid.CellAt({position.x + x, position.z + z});
        if (!grid.Has(cell) || !grid.IsWall(cell)) return false;
        if (position.y > wallTop - (isLow[grid.Index(cell)] ? lowWallDepth : 0)) return false;
      }
    }
    return true;
  }

  const RoomGrid& grid;
  const std::vector<bool> isLow;
};

}  // namespace

void RemoveHiddenTriangles(engine::Mesh& stone, const RoomGrid& grid) {
  const Viewer viewer(grid);
  std::vector<engine::Vertex> visible;
  for (size_t i = 0; i + 2 < stone.vertices.size(); i += 3) {
    const engine::Vertex* corners = &stone.vertices[i];
    if (viewer.Sees(corners)) visible.insert(visible.end(), corners, corners + 3);
  }
  stone.vertices = std::move(visible);
}

}  // namespace rooms

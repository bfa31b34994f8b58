#pragma once
#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/core/Vector.h"

namespace engine {

// Walkable ground for baking: three vertices per triangle, clockwise when seen from above, at their real heights.
struct NavGround {
  std::vector<Vector3> triangles;
  std::vector<Box> obstacles;  // blocked areas
};

// Bakes a navigation mesh for characters of this radius. Heights only decide which areas are connected; the mesh itself
// is flat at height 0.
std::vector<std::byte> BakeNavMesh(const NavGround& ground, float radius);

// The ground on which characters can walk, for moving them and finding paths.
class NavMesh {
 public:
  explicit NavMesh(std::span<const std::byte> baked);  // throws if the data is damaged
  ~NavMesh();

  bool Contains(Vector3 point) const;
  Vector3 Nearest(Vector3 point) const;  // the point itself if the mesh is more than 2.5 m away
  // Where the straight line first leaves the mesh; empty if it stays inside. A start slightly off the mesh is moved
  // onto it.
  std::optional<Vector3> Raycast(Vector3 from, Vector3 to) const;
  // Follows the line to the edge of the mesh and then slides along the edge. Returns the position reached.
  Vector3 Slide(Vector3 from, Vector3 to) const;
  // Finds the corners of the shortest path, without its start; empty if there is no path. Both ends are moved onto the
  // mesh.
  void FindPath(Vector3 from, Vector3 to, std::vector<Vector3>& corners) const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};

}  // namespace engine

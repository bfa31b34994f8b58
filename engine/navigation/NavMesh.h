#pragma once
#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/core/Vector.h"

namespace engine {

// Ground to walk on, for baking: three corners a triangle, clockwise seen from above, with its real heights.
struct NavGround {
  std::vector<Vector3> triangles;
  std::vector<Box> obstacles;  // nobody walks on or through them
};

// The bytes of a mesh for bodies of this radius. Heights decide what is joined and are then forgotten: the mesh lies
// flat at height 0.
std::vector<std::byte> BakeNavMesh(const NavGround& ground, float radius);

class NavMesh {
 public:
  explicit NavMesh(std::span<const std::byte> baked);  // an error if these are no mesh
  ~NavMesh();

  bool Contains(Vector3 point) const;
  Vector3 Nearest(Vector3 point) const;
  // Where the straight line first leaves the mesh; none if it stays inside. A start slightly off the mesh is drawn to
  // it.
  std::optional<Vector3> FirstExit(Vector3 from, Vector3 to) const;
  // As far along the line as the mesh goes, then on along its edge.
  Vector3 Slide(Vector3 from, Vector3 to) const;
  // The corners of the shortest way, without its start; empty if there is none. Both ends are drawn to the mesh.
  void FindPath(Vector3 from, Vector3 to, std::vector<Vector3>& corners) const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};

}  // namespace engine

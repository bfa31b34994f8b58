#include "engine/render/shapes/ModelSource.h"

#include "engine/core/Random.h"

namespace engine {

namespace {

struct Plane {
  Vector3 normal;
  float distance;
};

// The planes of a convex solid. A point behind all of them is inside it.
struct Hull {
  std::vector<Plane> planes;

  explicit Hull(const Solid& solid) {
    if (!solid.convex) return;
    for (const Solid::Facet& facet : solid.facets) {
      const Vector3 normal = NormalOf(facet);
      planes.push_back({normal, Dot(normal, facet[0])});
    }
  }

  bool Contains(const Solid::Facet& facet) const {
    constexpr float depth = 0.002f;  // a facet that only touches the hull may still be visible
    const auto isBehind = [&](const Plane& plane) {
      return std::ranges::all_of(facet, [&](Vector3 v) { return Dot(plane.normal, v) < plane.distance - depth; });
    };
    return !planes.empty() && std::ranges::all_of(planes, isBehind);
  }
};

bool IsHidden(const Solid::Facet& facet, std::span<const Hull> hulls, size_t ownHull) {
  for (size_t i = 0; i < hulls.size(); ++i) {
    if (i != ownHull && hulls[i].Contains(facet)) return true;
  }
  return false;
}

// The range of heights over which the shading gets lighter.
struct HeightRange {
  float low = 0, high = 0;

  void Include(std::span<const Solid> solids, const Matrix& atRest) {
    for (const Solid& solid : solids) {
      for (const Solid::Facet& facet : solid.facets) {
        for (Vector3 corner : facet) {
          const float y = atRest.TransformPoint(corner).y;
          low = std::min(low, y);
          high = std::max(high, y);
        }
      }
    }
  }
};

// Lighting is computed per vertex. Large triangles are subdivided, because a lamp between distant vertices would have
// no effect.
template <class Add>
void Subdivide(Vector3 a, Vector3 b, Vector3 c, const Add& add) {
  // Just above the diagonal of a wall's rock face, which is 3 x 4. That face must stay whole, because the room tool
  // recognises it by its height.
  constexpr float longestSide = 5.1f;
  const float side = Distance(a, b);
  if (side < std::max(Distance(b, c), Distance(c, a))) return Subdivide(b, c, a, add);  // start with the longest side
  if (side <= longestSide) return add(a, b, c);
  const Vector3 middle = (a + b) / 2;
  Subdivide(a, middle, c, add);
  Subdivide(middle, b, c, add);
}

void AddSolids(Mesh& mesh, std::span<const Solid> solids, const Shading& shading, HeightRange heights,
               const Matrix& atRest, uint8_t part) {
  const std::vector<Hull> hulls(solids.begin(), solids.end());
  Random random(part);

  for (size_t i = 0; i < solids.size(); ++i) {
    for (const Solid::Facet& facet : solids[i].facets) {
      const float brightness = random.Range(1 - shading.variation, 1 + shading.variation);
      if (IsHidden(facet, hulls, i)) continue;

      const Vector3 normal = NormalOf(facet);
      const auto corner = [&](Vector3 position) {
        const float height = InverseLerp(heights.low, heights.high, atRest.TransformPoint(position).y);
        const float light = brightness * Lerp(shading.atFeet, shading.atHeight, height);
        const Colour colour = (solids[i].colour * light).WithAlpha(1);
        return Vertex{position, normal, colour.ToBytes(), solids[i].glow, part};
      };
      const auto add = [&](Vector3 a, Vector3 b, Vector3 c) {
        for (Vector3 position : {a, b, c}) mesh.vertices.push_back(corner(position));
      };
      for (size_t k = 2; k < facet.size(); ++k) Subdivide(facet[0], facet[k - 1], facet[k], add);
    }
  }
}

}  // namespace

std::vector<ModelPart> ModelSource::Skeleton() const {
  return {parts.begin(), parts.end()};
}

Mesh ModelSource::ToMesh() const {
  std::vector<ModelPart> skeleton = Skeleton();
  if (!skeleton.empty()) skeleton.front().scale = 1;  // `height` refers to the model before scaling
  std::vector<Matrix> atRest;
  PlaceParts(skeleton, {}, {}, atRest);

  HeightRange heights{0, shading.height};
  if (shading.height == 0) {
    for (size_t i = 0; i < parts.size(); ++i) heights.Include(parts[i].solids, atRest[i]);
  }

  Mesh mesh;
  for (size_t i = 0; i < parts.size(); ++i) {
    AddSolids(mesh, parts[i].solids, shading, heights, atRest[i], static_cast<uint8_t>(i));
  }
  return mesh;
}

Mesh MeshOf(std::span<const Solid> solids, const Shading& shading) {
  HeightRange heights{0, shading.height};
  if (shading.height == 0) heights.Include(solids, {});
  Mesh mesh;
  AddSolids(mesh, solids, shading, heights, {}, 0);
  return mesh;
}

}  // namespace engine

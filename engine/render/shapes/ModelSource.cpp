#include "engine/render/shapes/ModelSource.h"

#include "engine/core/Random.h"

namespace engine {

namespace {

struct Plane {
  Vector3 normal;
  float distance;
};

// The planes around a convex solid. A point behind all of them is inside it. Other solids have no planes here, so
// nothing ever counts as inside them.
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

// The range of heights over which the shading gets lighter. It always includes the ground, at 0.
struct HeightRange {
  float low = 0, high = 0;
};

// Extends the range to the lowest and highest corners of these solids.
void Include(HeightRange& range, std::span<const Solid> solids, const Matrix& atRest) {
  for (const Solid& solid : solids) {
    for (const Solid::Facet& facet : solid.facets) {
      for (Vector3 corner : facet) {
        const float y = atRest.TransformPoint(corner).y;
        range.low = std::min(range.low, y);
        range.high = std::max(range.high, y);
      }
    }
  }
}

// Lighting is computed at the corners of triangles. A lamp that is far from all of them would have no effect, so large
// triangles are cut in half, across their longest side, until no side is longer than this. Only the rock face of a wall
// has to stay whole, because the tool that builds rooms looks for triangles of its height. It is 3 units wide and 4
// high, so the longest side of its triangles is 5.
constexpr float longestAllowedSide = 5.1f;

// `add` receives the resulting triangles.
template <class Add>
void Subdivide(Vector3 a, Vector3 b, Vector3 c, const Add& add) {
  const float firstSide = Distance(a, b);
  const bool isFirstLongest = firstSide >= std::max(Distance(b, c), Distance(c, a));
  if (!isFirstLongest) return Subdivide(b, c, a, add);  // the same triangle, listed from its next corner
  if (firstSide <= longestAllowedSide) return add(a, b, c);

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
      // Drawn for hidden facets as well. Otherwise, hiding one would change the brightness of all facets after it.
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
  // Shading depends on where the parts are at rest. `height` refers to the model before scaling, so leave out the scale
  // of the whole model, which the root holds.
  std::vector<ModelPart> skeleton = Skeleton();
  if (!skeleton.empty()) skeleton.front().scale = 1;
  std::vector<Matrix> atRest;
  PlaceParts(skeleton, {}, {}, atRest);

  HeightRange heights{.high = shading.height};
  if (shading.FitsModel()) {
    for (size_t i = 0; i < parts.size(); ++i) Include(heights, parts[i].solids, atRest[i]);
  }

  Mesh mesh;
  for (size_t i = 0; i < parts.size(); ++i) {
    AddSolids(mesh, parts[i].solids, shading, heights, atRest[i], static_cast<uint8_t>(i));
  }
  return mesh;
}

Mesh MeshOf(std::span<const Solid> solids, const Shading& shading) {
  HeightRange heights{.high = shading.height};
  if (shading.FitsModel()) Include(heights, solids, {});
  Mesh mesh;
  AddSolids(mesh, solids, shading, heights, {}, 0);
  return mesh;
}

}  // namespace engine

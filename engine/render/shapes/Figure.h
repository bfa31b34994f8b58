#pragma once
#include "engine/render/shapes/Mesh.h"
#include "engine/render/shapes/ModelPart.h"
#include "engine/render/shapes/Solid.h"

namespace engine {

// How a colour changes over a model, so that big plain facets don't look alike: each differs a little, and all are
// darker near the ground.
struct Shading {
  float variation = 0.03f;
  float atFeet = 0.68f, atHeight = 1.1f;
  float height = 0;  // 0: from the lowest to the highest corner
};

// A model while it is put together: solids on parts. What lies inside another solid of its part is left out of the
// mesh.
struct Figure {
  struct Part : ModelPart {
    std::vector<Solid> solids;
  };

  std::vector<Part> parts;  // as in Model::Skeleton
  Shading shading;

  std::vector<ModelPart> Skeleton() const;
  Mesh ToMesh() const;  // the same at each call
};

// The solids of one part, shaded by the height at which they stand.
Mesh MeshOf(std::span<const Solid> solids, const Shading& shading);

}  // namespace engine

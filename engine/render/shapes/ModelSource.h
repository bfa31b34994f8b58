#pragma once
#include "engine/render/shapes/Mesh.h"
#include "engine/render/shapes/ModelPart.h"
#include "engine/render/shapes/Solid.h"

namespace engine {

// How brightness varies over a model, so that large plain facets don't look alike: each facet differs slightly, and all
// are darker near the ground.
struct Shading {
  float variation = 0.03f;
  float atFeet = 0.68f, atHeight = 1.1f;
  float height = 0;  // where `atHeight` is reached; 0 means that the range goes from the lowest to the highest corner

  bool FitsModel() const { return height == 0; }
};

// A model under construction: solids attached to parts. Facets hidden inside another solid of the same part are left
// out of the mesh.
struct ModelSource {
  struct Part : ModelPart {
    std::vector<Solid> solids;
  };

  std::vector<Part> parts;  // parents before children, as in Model::Skeleton
  Shading shading;

  std::vector<ModelPart> Skeleton() const;
  Mesh ToMesh() const;  // deterministic: every call returns the same mesh
};

// Builds the mesh of a single part, shaded by height.
Mesh MeshOf(std::span<const Solid> solids, const Shading& shading);

}  // namespace engine

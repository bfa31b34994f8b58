#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Matrix.h"

namespace engine {

// A part of a model that turns about its own joint. Parents come before their children. The first part is the root,
// which has no facets and holds the scale of the whole model.
struct ModelPart {
  std::string name;
  int parent = -1;
  Vector3 joint;      // in the parent's space
  Rotation rotation;  // at rest
  float scale = 1;
};

// What an animation adds to a part's rest pose.
struct PartPose {
  Vector3 shift;
  Rotation turn;
  Vector3 scale = one;
};

int FindPart(std::span<const ModelPart> parts, std::string_view name);  // -1 if there is none

// Computes the world matrix of each part, with the root at `transform`. Without a pose, all parts are at rest.
void PlaceParts(std::span<const ModelPart> parts, std::span<const PartPose> pose, const Matrix& transform,
                std::vector<Matrix>& matrices);

}  // namespace engine

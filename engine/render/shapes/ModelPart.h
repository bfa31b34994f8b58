#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Matrix.h"

namespace engine {

// What of a model turns about a joint of its own. Parents stand before their children; the first part is the root,
// which has no facets and carries the size of the whole.
struct ModelPart {
  std::string name;
  int parent = -1;
  Vector3 joint;      // in the parent's space
  Rotation rotation;  // at rest
  float scale = 1;
};

// What a movement adds to a part at rest.
struct PartPose {
  Vector3 shift;
  Rotation turn;
  Vector3 scale = one;
};

int FindPart(std::span<const ModelPart> parts, std::string_view name);  // -1 if there is none

// Where the parts stand when the root stands at `place`. A pose may be left out: then all are at rest.
void PlaceParts(std::span<const ModelPart> parts, std::span<const PartPose> pose, const Matrix& place,
                std::vector<Matrix>& placed);

}  // namespace engine

/*
 * Finds parts by name, and places them in a single pass that multiplies each part's own transform
 * onto its parent's matrix.
 */
#include "engine/render/shapes/ModelPart.h"

namespace engine {

int FindPart(std::span<const ModelPart> parts, std::string_view name) {
  for (size_t i = 0; i < parts.size(); ++i) {
    if (parts[i].name == name) return static_cast<int>(i);
  }
  return -1;
}

void PlaceParts(std::span<const ModelPart> parts, std::span<const PartPose> pose, const Matrix& transform,
                std::vector<Matrix>& matrices) {
  matrices.resize(parts.size());
  for (size_t i = 0; i < parts.size(); ++i) {
    const ModelPart& part = parts[i];
    // A pose may be shorter than the list; the parts beyond it stay at rest.
    const PartPose& partPose = i < pose.size() ? pose[i] : PartPose{};
    // Read from this same pass, so a parent listed later would yield a stale matrix.
    const Matrix& parent = part.parent < 0 ? transform : matrices[static_cast<size_t>(part.parent)];
    matrices[i] = parent * Matrix::FromTransform(part.joint + partPose.shift, part.rotation * partPose.turn,
                                                 partPose.scale * part.scale);
  }
}

}  // namespace engine

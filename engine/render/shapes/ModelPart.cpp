#include "engine/render/shapes/ModelPart.h"

namespace engine {

int FindPart(std::span<const ModelPart> parts, std::string_view name) {
  for (size_t i = 0; i < parts.size(); ++i) {
    if (parts[i].name == name) return static_cast<int>(i);
  }
  return -1;
}

void PlaceParts(std::span<const ModelPart> parts, std::span<const PartPose> pose, const Matrix& place,
                std::vector<Matrix>& placed) {
  placed.resize(parts.size());
  for (size_t i = 0; i < parts.size(); ++i) {
    const ModelPart& part = parts[i];
    const PartPose& moved = i < pose.size() ? pose[i] : PartPose{};
    const Matrix& parent = part.parent < 0 ? place : placed[static_cast<size_t>(part.parent)];
    placed[i] = parent * Matrix::Placed(part.joint + moved.shift, part.rotation * moved.turn, moved.scale * part.scale);
  }
}

}  // namespace engine

#include "engine/render/drawing/DrawList.h"

namespace engine {

void DrawList::Add(const Model& model, const Matrix& transform, const Look& look) {
  Add(model, std::span(&transform, 1), look);
}

void DrawList::Add(const Model& model, std::span<const Matrix> transforms, const Look& look) {
  if (transforms.size() != static_cast<size_t>(model.PartCount())) {
    throw std::invalid_argument(
        fmt::format("A model with {} parts got {} matrices", model.PartCount(), transforms.size()));
  }
  items.push_back({&model, parts.size(), look});
  parts.insert(parts.end(), transforms.begin(), transforms.end());
}

void DrawList::AddTrail(std::span<const TrailPoint> points) {
  trailPoints.insert(trailPoints.end(), points.begin(), points.end());
  trailEnds.push_back(trailPoints.size());
}

void DrawList::Clear() {
  lamps.clear();
  marks.clear();
  sprites.clear();
  items.clear();
  parts.clear();
  trailPoints.clear();
  trailEnds.clear();
}

}  // namespace engine

/*
 * Collects what a frame shows in flat arrays. Items and trails refer to ranges of the shared
 * arrays for matrices and points, while FinishComponent labels whatever was added since its
 * previous call.
 */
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
  // Must come before the insertion, while parts.size() is still the index of the first new matrix.
  items.push_back({&model, parts.size(), transforms.size(), look});
  parts.insert(parts.end(), transforms.begin(), transforms.end());
}

void DrawList::AddTrail(std::span<const TrailPoint> points) {
  trailPoints.insert(trailPoints.end(), points.begin(), points.end());
  // A trail starts where the previous one ends: trails of 4 and 3 points store 4 and 7.
  trailEnds.push_back(trailPoints.size());
}

void DrawList::FinishComponent(size_t number) {
  const auto addOrigins = [number](std::vector<Origin>& known, size_t count) {
    // The index restarts at 0 for each component and kind.
    for (size_t index = 0; known.size() < count; ++index) known.push_back({number, index});
  };
  addOrigins(origins.items, items.size());
  addOrigins(origins.marks, marks.size());
  addOrigins(origins.lamps, lamps.size());
  addOrigins(origins.trails, trailEnds.size());
  // Sprites are identified by their particle, since their place in the list shifts when an earlier
  // one disappears.
  for (size_t i = origins.sprites.size(); i < sprites.size(); ++i)
    origins.sprites.push_back({number, sprites[i].particle});
}

void DrawList::Clear() {
  lamps.clear();
  marks.clear();
  sprites.clear();
  items.clear();
  parts.clear();
  trailPoints.clear();
  trailEnds.clear();
  for (auto* known : {&origins.items, &origins.marks, &origins.lamps, &origins.sprites, &origins.trails})
    known->clear();
}

}  // namespace engine

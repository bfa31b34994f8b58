/*
 * Draws a model either whole or part by part, if it has a skeleton. For the latter, the pose is
 * turned into one matrix per part, and unwanted pieces are then hidden.
 */
#include "engine/render/components/ModelView.h"

#include "engine/assets/Models.h"
#include "engine/core/Random.h"
#include "engine/scene/Description.h"

namespace engine {

void ModelView::Describe(Description<ModelView>& d) {
  d.AddField("model", &ModelView::path);
  FIELDS(tint, glow, rim, castsShadow, pieces);
}

void ModelView::OnCreate() {
  // A model that code has already set takes precedence over the path.
  if (!model && !path.empty()) SetModel(Models::Shipped().Get(path));
}

void ModelView::SetModel(const Model& value) {
  model = &value;
  // Both refer to parts of the old skeleton by index.
  pose.clear();
  hiddenParts.clear();
}

void ModelView::ChoosePieces() {
  hiddenParts.clear();
  for (const std::string& piece : pieces) {
    const int part = FindPart(model->Skeleton(), piece);
    // Each piece found is hidden with a chance of one half; unknown names are skipped.
    if (part >= 0 && Random::Cosmetic().Next(2) == 0) hiddenParts.push_back(static_cast<size_t>(part));
  }
}

void ModelView::Draw(DrawList& list) {
  if (!model) return;
  Matrix transform = Owner().ToWorld();
  transform(1, 3) -= SinkDepth(list);  // its height
  transparency = Transparency(list);
  if (model->Skeleton().empty()) return list.Add(*model, transform, *this);
  if (poser) poser->Pose(*model, pose);
  PlaceParts(model->Skeleton(), pose, transform, partMatrices);
  constexpr Vector3 hidden{0, 0, 0};  // scale
  // Must follow PlaceParts, which computes the matrices. A scale of zero shrinks the part to a
  // point.
  for (size_t part : hiddenParts) partMatrices[part] = Matrix::FromTransform(partMatrices[part].Position(), {}, hidden);
  list.Add(*model, partMatrices, *this);
}

}  // namespace engine

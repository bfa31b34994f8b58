/*
 * Shows a model that comes from its path or from code. With a skeleton, the pose becomes one
 * matrix for each part; without, a single matrix is enough.
 */
#include "engine/render/seen/ModelView.h"

#include "engine/assets/Models.h"
#include "engine/core/Random.h"
#include "engine/scene/Description.h"

namespace engine {

void ModelView::Describe(Description<ModelView>& d) {
  d.Field("model", &ModelView::path);
  FIELDS(tint, glow, rim, castsShadow, pieces);
}

void ModelView::OnCreate() {
  // A model that code has set before creation takes precedence over the path.
  if (!model && !path.empty()) SetModel(Models::Shipped().Get(path));
}

void ModelView::SetModel(const Model& value) {
  model = &value;
  // The pose and the left-out indices belong to the previous skeleton.
  pose.clear();
  leftOut.clear();
}

void ModelView::ChoosePieces() {
  leftOut.clear();
  for (const std::string& piece : pieces) {
    const int part = FindPart(model->Skeleton(), piece);
    // Each piece is left out with a chance of one half; names that the skeleton lacks are ignored.
    if (part >= 0 && Random::Seen().Next(2) == 0) leftOut.push_back(static_cast<size_t>(part));
  }
}

void ModelView::Draw(DrawList& list) {
  if (!model) return;
  Matrix place = Owner().ToWorld();
  place(1, 3) -= Sunk(list);
  gone = Gone(list);
  if (model->Skeleton().empty()) return list.Add(*model, place, *this);
  if (Poser* posing = poser.Get()) posing->Pose(*model, pose);
  PlaceParts(model->Skeleton(), pose, place, placed);
  // Shrinks the part to nothing instead of removing it, so that the matrices still match the parts
  // by index.
  for (size_t part : leftOut) placed[part] = Matrix::Placed(placed[part].Position(), {}, {});
  list.Add(*model, placed, *this);
}

}  // namespace engine

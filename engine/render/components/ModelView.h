#pragma once
#include "engine/render/components/Drawable.h"

namespace engine {

// Computes a model's pose when a frame needs it.
struct Poser {
  virtual ~Poser() = default;
  virtual void Pose(const Model& model, std::vector<PartPose>& pose) = 0;
};

// Shows a model at its object's position: <ModelView model="props/common/barrel"/>. The members of Look modify the
// model's own colours.
class ModelView : public Drawable, public Look {
 public:
  std::string path;                 // relative to content/models; may be empty if code sets the model
  std::vector<PartPose> pose;       // one entry per part of the skeleton; empty means that all are at rest
  std::vector<std::string> pieces;  // optional parts, such as a helmet's crest, that only some copies wear

  static void Describe(Description<ModelView>& d);
  void OnCreate() override;
  void Draw(DrawList& list) override;

  Ref<Poser> poser;  // may be null: then the pose stays as it was set

  void SetModel(const Model& value);  // must outlive this component; resets the pose
  const Model* CurrentModel() const { return model; }
  void ChoosePieces();  // picks new optional parts at random

 private:
  const Model* model = nullptr;
  std::vector<Matrix> partMatrices;
  std::vector<size_t> hiddenParts;  // indices of the parts to hide
};

}  // namespace engine

#pragma once
#include "engine/render/seen/Drawn.h"

namespace engine {

// Makes a model's pose when a picture needs it.
struct Poser {
  virtual ~Poser() = default;
  virtual void Pose(const Model& model, std::vector<PartPose>& pose) = 0;
};

// Shows a model at its object's place: <ModelView model="props/common/barrel"/>. As a look it holds what is laid over
// the model's own colours.
class ModelView : public Drawn, public Look {
 public:
  std::string path;                 // below content/models; may be empty where code gives the model
  std::vector<PartPose> pose;       // one for each part of the skeleton; left out, all are at rest
  std::vector<std::string> pieces;  // parts that not all of a kind wear

  static void Describe(Description<ModelView>& d);
  void OnCreate() override;
  void Draw(DrawList& list) override;

  Ref<Poser> poser;  // may be none: then the pose stays as it was set

  void SetModel(const Model& value);  // must live as long as this; the pose starts anew
  const Model* Shown() const { return model; }
  void ChoosePieces();  // anew, by chance

 private:
  const Model* model = nullptr;
  std::vector<Matrix> placed;
  std::vector<size_t> leftOut;  // parts
};

}  // namespace engine

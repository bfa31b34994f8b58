#pragma once
#include "engine/scene/Object.h"

namespace presentation {

// The game's eye. It looks down at the hero and follows him.
class CameraControl : public engine::Component {
 public:
  void SetTarget(engine::Object* value) { target = value; }
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Object> target;
};

}  // namespace presentation

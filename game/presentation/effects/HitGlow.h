#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ModelView;
}

namespace presentation {

// Makes a body light up briefly when it is hurt.
class HitGlow : public engine::Component {
 public:
  static void StartOn(engine::Object& body);

  void OnUpdate() override;
  void OnDisable() override { End(); }

 private:
  struct Part {
    engine::Ref<engine::ModelView> model;
    float glow;  // original value
  };

  void Begin();
  void End();

  std::vector<Part> parts;
  double endTime = 0;
};

}  // namespace presentation

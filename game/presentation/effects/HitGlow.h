#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ModelView;
}

namespace presentation {

// Lets a body light up for a moment when it is hurt.
class HitGlow : public engine::Component {
 public:
  static void On(engine::Object& body);

  void OnUpdate() override;
  void OnDisable() override { End(); }

 private:
  struct Part {
    engine::Ref<engine::ModelView> model;
    float glow;  // its own
  };

  void Begin();
  void End();

  std::vector<Part> parts;
  double ends = 0;
};

}  // namespace presentation

#pragma once
#include "engine/render/SceneLight.h"
#include "engine/scene/Component.h"

namespace engine {

// The light of the place that its object stands for. The one enabled last rules; the picture eases over to it, and back
// when it is gone.
class SceneLightView : public Component, public SceneLight {
 public:
  static void Describe(Description<SceneLightView>& d);
  void OnEnable() override;
  void OnDisable() override;

  static SceneLight Now();
};

}  // namespace engine

#pragma once
#include "engine/render/drawing/SceneLight.h"
#include "engine/scene/Component.h"

namespace engine {

// The light of the place that its object stands for. The one enabled last rules, of those with the highest order; the
// picture eases over to it, and back when it is gone.
class SceneLightView : public Component, public SceneLight {
 public:
  int order = 0;  // a place that is seen while others go on behind it has a higher one

  static void Describe(Description<SceneLightView>& d);
  void OnEnable() override;
  void OnDisable() override;

  static SceneLight Now();
};

}  // namespace engine

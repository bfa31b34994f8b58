#pragma once
#include "engine/render/drawing/SceneLight.h"
#include "engine/scene/Component.h"

namespace engine {

// The light of the location that its object represents. The light with the highest order is active; if several share
// it, the one enabled last. The view eases over to it, and back when it is disabled.
class SceneLightView : public Component, public SceneLight {
 public:
  int order = 0;  // higher for a location that is shown while others stay active behind it

  static void Describe(Description<SceneLightView>& d);
  void OnEnable() override;
  void OnDisable() override;

  static SceneLight Current();
};

}  // namespace engine

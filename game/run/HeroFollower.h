#pragma once
#include "engine/scene/Component.h"

namespace run {

// Keeps its object upright at the hero's position, either at the hero's height or at a fixed one.
class HeroFollower : public engine::Component {
 public:
  static void Describe(engine::Description<HeroFollower>& d);
  virtual void SetPosition();
  void OnLateUpdate() override { SetPosition(); }

 private:
  bool yRelative = false;
  float y = 0;
};

}  // namespace run

#pragma once
#include "engine/render/components/Obstacle.h"
#include "engine/scene/Component.h"

namespace engine {

// Fades out its object, with all children, while it hides the hero or their opponent.
class FadeWhenOccluding : public Component {
 public:
  float width = 1;          // of the obstacle
  float height = 1;         // above the object's position
  bool isCreature = false;  // becomes see-through instead of invisible, and only if it is right in front of the hero

  static void Describe(Description<FadeWhenOccluding>& d);

  float Transparency(const DrawList& list);  // how far it has faded out in this frame, from 0 to 1

 private:
  bool Hides(Vector3 feet, Vector3 eye, bool isHero) const;

  Obstacle obstacle;
  float transparency = 0;
  double lastDrawn = -1;  // time of the last frame drawn
};

}  // namespace engine

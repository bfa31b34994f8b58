#pragma once
#include <string>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/render/shapes/Model.h"

namespace engine {

// What of a weapon leaves a trail.
struct WeaponEdge {
  std::string weapon;            // the part of the model
  Vector2 borders{0.4f, 1.05f};  // as shares of its length
  float ahead = 0;               // of the hand; a bow's ends are behind it
};

// The way of a weapon through a clip in the space of its model, from the event TrailShowEvent to TrailHideEvent. A clip
// that is held at its end goes on where the way ends.
struct TrailInfo {
  struct Pose {
    Vector3 inner, outer;  // its borders
  };

  TrailInfo(const Clip& clip, const Model& model, const WeaponEdge& edge);  // none without the weapon or the events

  bool IsAssigned() const { return !Poses.empty(); }
  bool IsShownBetween(float from, float to) const;
  Pose At(float time) const;

  float TimeStart = 0, TimeEnd = 0;  // like all times here shares of the clip
  std::vector<Pose> Poses;           // evenly between them
};

}  // namespace engine

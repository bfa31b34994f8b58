#pragma once
#include <string>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/render/shapes/Model.h"

namespace engine {

// The part of a weapon that leaves a trail.
struct WeaponEdge {
  std::string weapon;            // name of the model part
  Vector2 borders{0.4f, 1.05f};  // start and end of the trail along the weapon, as fractions of its length
  float forwardOffset = 0;       // offset in front of the hand; negative for a bow, whose ends are behind it
};

// The path of a weapon during a clip, in the model's space, from the event TrailShowEvent to TrailHideEvent. If the
// trail lasts until the end of the clip, it also continues while the creature stays in the clip's last pose.
struct TrailInfo {
  struct Pose {
    Vector3 inner, outer;  // the trail's two edges
  };

  TrailInfo(const Clip& clip, const Model& model, const WeaponEdge& edge);  // empty without the weapon or the events

  bool IsAssigned() const { return !poses.empty(); }  // true if the clip shows a trail
  bool IsShownBetween(float from, float to) const;
  Pose At(float time) const;  // before the trail starts, its first pose; after its end, its last

  float timeStart = 0, timeEnd = 0;  // fractions of the clip, like all times here
  std::vector<Pose> poses;           // evenly spaced in time
};

}  // namespace engine

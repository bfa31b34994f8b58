#pragma once
#include <vector>

#include "engine/core/Vector.h"

namespace presentation {

// Shakes the camera up and down, for example when a boss hits the ground. Each shake begins with its full force and
// fades evenly. If there are several at the same time, only the strongest counts.
class CameraShaking {
 public:
  void Add(float delay, float force, float duration);  // the force is a distance in metres, the rest is in seconds
  void Update(float speed);                            // call every frame; speed is relative to the current force
  engine::Vector3 Offset() const { return currentShakeOffset; }  // of the camera from its usual position

 private:
  struct CameraShake {
    double timeStarted;
    float force, duration;
  };

  float GetShakePower() const;

  std::vector<CameraShake> shakes;  // including those that haven't begun yet
  engine::Vector3 currentShakeOffset;
  engine::Vector3 targetShakeOffset;  // where the camera is going: either down or back to its usual position
};

}  // namespace presentation

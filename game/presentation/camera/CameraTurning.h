#pragma once
#include <deque>
#include <optional>

#include "engine/core/Vector.h"

namespace presentation {

// Turns the camera around its target when the player drags the ground. The ground stays below the pointer. If the
// player releases it while moving, the camera keeps turning and slows down.
//
// Here, the position of the pointer is its position on the ground, relative to the centre of the view, and as it would
// be if the camera faced north. So it only changes if the pointer moves, not if the camera turns.
class CameraTurning {
 public:
  float Angle() const { return cameraAngleY; }  // the direction from the target to the camera, in degrees

  void Stop();  // when the player presses the ground
  void BeginDrag();
  void EndDrag(float maxSpeed);
  bool IsDragging() const { return isDragging; }

  // Call one of these every frame. Speeds are in degrees per second, and the camera remembers its speed in the last
  // `velocityQueueLength` frames.
  void TurnWithPointer(engine::Vector2 pointer, int velocityQueueLength);
  void TurnByInertia(float decelerationSpeed);

 private:
  float GetVelocity() const;

  float cameraAngleY = -135;

  // While the player drags
  bool isDragging = false;
  // Pointer and angle when the drag began. Empty while the pointer is still too close to the centre.
  struct Start {
    engine::Vector2 pointer;
    float cameraAngleY;
  };
  std::optional<Start> start;
  std::deque<float> velocityQueue;

  // Afterwards
  float velocityOnEndDrag = 0;
  double timeOnEndDrag = 0;
};

}  // namespace presentation

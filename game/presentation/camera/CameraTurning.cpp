#include "game/presentation/camera/CameraTurning.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/Time.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/geometry/Ground.h"

namespace presentation {

using engine::Vector2;

void CameraTurning::Stop() {
  velocityOnEndDrag = 0;
  velocityQueue.clear();
}

void CameraTurning::BeginDrag() {
  isDragging = true;
  start.reset();
  velocityQueue.clear();
}

void CameraTurning::TurnWithPointer(Vector2 pointer, int velocityQueueLength) {
  // A window may open during the drag and pause the game. Then hardly any time passes, so the camera would be
  // enormously fast, and spin as soon as the player closes the window. Instead, it stands still, and the drag begins
  // again later.
  constexpr float shortestFrame = 1e-4f;
  const bool isPaused = engine::Time::Delta() < shortestFrame;
  if (isPaused) return BeginDrag();

  if (!start) {
    constexpr float minDistance = 0.5f;  // any closer to the centre, tiny movements would spin the camera
    if (engine::Length(pointer) < minDistance) return;
    start = {pointer, cameraAngleY};
  }

  // The camera turns around the target by the same angle as the pointer around the centre of the view.
  const float targetAngle = start->cameraAngleY + foundation::SignedAngle(start->pointer, pointer);
  const float turn = foundation::NormalizeAngle180(targetAngle - cameraAngleY);  // the shorter way round
  cameraAngleY += turn;

  velocityQueue.push_back(turn / engine::Time::Delta());
  while (static_cast<int>(velocityQueue.size()) > velocityQueueLength) velocityQueue.pop_front();
}

void CameraTurning::EndDrag(float maxSpeed) {
  isDragging = false;
  timeOnEndDrag = engine::Time::Now();
  velocityOnEndDrag = engine::Clamp(GetVelocity(), -maxSpeed, maxSpeed);
  velocityQueue.clear();
}

// The average of the last frames, as the pointer doesn't move evenly.
float CameraTurning::GetVelocity() const {
  if (velocityQueue.empty()) return 0;
  return std::accumulate(velocityQueue.begin(), velocityQueue.end(), 0.0f) / static_cast<float>(velocityQueue.size());
}

void CameraTurning::TurnByInertia(float decelerationSpeed) {
  const auto elapsed = static_cast<float>(engine::Time::Now() - timeOnEndDrag);
  const float speed = std::max(0.0f, std::abs(velocityOnEndDrag) - elapsed * decelerationSpeed);
  cameraAngleY += std::copysign(speed, velocityOnEndDrag) * engine::Time::Delta();
}

}  // namespace presentation

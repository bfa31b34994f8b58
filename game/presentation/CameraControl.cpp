/*
 * Keeps the camera at a fixed angle and distance from its target, and does nothing without one.
 */
#include "game/presentation/CameraControl.h"

#include "engine/render/CameraView.h"

namespace presentation {

namespace {
constexpr float pitch = 55, turn = 45, distance = 14.5f;
}

void CameraControl::OnLateUpdate() {
  if (!target) return;
  Owner().SetRotation(engine::Rotation::Euler(pitch, turn, 0));
  // `Forward` depends on the rotation, so that must be set first.
  Owner().SetPosition(target->Position() - Owner().Forward() * distance);
  Owner().Need<engine::CameraView>().focus = target->Position();
}

}  // namespace presentation

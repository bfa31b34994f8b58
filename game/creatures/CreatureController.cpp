#include "game/creatures/CreatureController.h"

namespace creatures {

using engine::Vector3;

float AnimationInfo::Time() const {
  return ControlTime;
}
Vector3 AnimationInfo::GetPosition(float) const {
  return {};
}

const AnimationInfo* CreatureController::Attack(const combat::Attack&, float) {
  return nullptr;
}
const AnimationInfo* CreatureController::FindAnimation(const combat::Attack&) const {
  return nullptr;
}
void CreatureController::Land() {}
void CreatureController::GotHit(float) {}
void CreatureController::Dead() {}
void CreatureController::AscendFromTheDead() {}

void CreatureController::SetIsStunned(bool) {}
void CreatureController::SetIsMoving(bool) {}
void CreatureController::SetMoveSpeed(float) {}

void CreatureController::Spawn(std::function<void()> onEnded) {
  WaitForSpawn(std::move(onEnded));
}

engine::Routine CreatureController::WaitForSpawn(std::function<void()> onEnded) {
  constexpr double length = 0.5;
  co_await engine::Seconds(length);
  onEnded();
}

void CreatureController::InterruptSpawn() {
  StopRoutines();
}

void CreatureController::ShowSkinnedProjectile() {
  skinnedProjectile->SetActive(true);
}
void CreatureController::HideSkinnedProjectile() {
  skinnedProjectile->SetActive(false);
}

}  // namespace creatures

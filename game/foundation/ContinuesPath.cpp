#include "game/foundation/ContinuesPath.h"

#include "engine/core/Time.h"

namespace foundation {

float ContinuesPath::DeltaF() const {
  return static_cast<float>(engine::Time::Now() - switchTime);
}

void ContinuesPath::RestartClock() {
  switchTime = engine::Time::Now();
}

void ContinuesPath::Update() {
  while (!actions.empty()) {
    const auto action = actions.front();
    const Statuses status = (*action)(*this);
    // A step that changed its own path has decided what follows.
    if (status == Statuses::Wait || actions.empty() || actions.front() != action) return;
    actions.pop_front();
    RestartClock();
    if (status != Statuses::NextImmediately) return;
  }
}

}  // namespace foundation

#include "game/foundation/ContinuesPath.h"

#include "engine/core/Time.h"

namespace foundation {

float ContinuesPath::DeltaF() const {
  return static_cast<float>(engine::Time::Now() - switchTime);
}

void ContinuesPath::RestartClockIfIdle() {
  if (actions.empty()) switchTime = engine::Time::Now();
}

void ContinuesPath::Advance() {
  if (actions.empty()) return;
  switchTime = engine::Time::Now();
  OnNext.Raise(*this);
}

ContinuesPath& ContinuesPath::Next() {
  if (actions.empty()) return *this;
  actions.pop_front();
  Advance();
  return *this;
}

ContinuesPath& ContinuesPath::Stop() {
  if (actions.empty()) return *this;
  actions.clear();
  OnFinish.Raise(*this);
  return *this;
}

ContinuesPath& ContinuesPath::Interrupt() {
  if (actions.empty()) return *this;
  actions.clear();
  OnInterrupt.Raise(*this);
  return *this;
}

void ContinuesPath::Update() {
  while (!actions.empty()) {
    const Action action = actions.front();
    const Statuses status = (*action)(*this);
    // If the step has changed the path itself, leave the path as it is.
    if (status == Statuses::Wait || actions.empty() || actions.front() != action) return;

    if (status == Statuses::Error) {
      actions.clear();
      OnError.Raise(*this);
    } else {
      Next();
    }
    if (actions.empty()) {
      OnFinish.Raise(*this);
      if (status != Statuses::Error) OnSuccess.Raise(*this);
      return;
    }
    if (status != Statuses::NextImmediately) return;
  }
}

}  // namespace foundation

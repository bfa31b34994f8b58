/*
 * Runs the queued steps from the front and lets their status decide whether the path waits, moves
 * on or ends. Every end empties the queue before its events are raised, so listeners can already
 * add new steps.
 */
#include "game/foundation/ContinuesPath.h"

#include "engine/core/Time.h"

namespace foundation {

void ContinuesPath::RestartClockIfIdle() {
  // While other steps are queued, the clock belongs to the current one and must keep running.
  if (actions.empty()) switchTime = engine::Time::Now();
}

float ContinuesPath::DeltaF() const {
  return static_cast<float>(engine::Time::Now() - switchTime);
}

void ContinuesPath::Update() {
  while (!actions.empty()) {
    const Action action = actions.front();
    const Statuses status = (*action)(*this);
    if (status == Statuses::Wait) return;

    // If the step has stopped or changed its own path, its status no longer matters.
    const bool isStillFirst = !actions.empty() && actions.front() == action;
    if (!isStillFirst) return;

    if (status == Statuses::Error) {
      actions.clear();
      OnError.Raise(*this);
      if (actions.empty()) OnFinish.Raise(*this);  // unless a listener has added new steps
      return;
    }

    Next();
    if (actions.empty()) {
      OnFinish.Raise(*this);
      // Raised even if a listener of OnFinish has added steps; those wait for the next `Update`.
      OnSuccess.Raise(*this);
      return;
    }
    if (status == Statuses::Next) return;
  }
}

ContinuesPath& ContinuesPath::Next() {
  if (actions.empty()) return *this;
  actions.pop_front();
  // Nothing begins after the last step, so the clock stays and `Update` raises the final events.
  if (actions.empty()) return *this;
  switchTime = engine::Time::Now();
  OnNext.Raise(*this);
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

}  // namespace foundation

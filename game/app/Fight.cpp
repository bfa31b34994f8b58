/*
 * Tracks one fight through its states and raises events when the hero dies and when the fight
 * ends. Win and Leave both finish through End, which changes the state before it raises the event,
 * so listeners already see the outcome. Begin first leaves an undecided fight, whose listeners
 * then hear of a loss.
 */
#include "game/app/Fight.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace app {

void Fight::Begin(float newTimeLimit) {
  Leave();
  timeLimit = newTimeLimit;
  state = State::Running;
  startTime = engine::Time::Now();
}

void Fight::Win() {
  if (state == State::Running) End(State::Won, FightEnd::Won);
}

void Fight::HeroDied() {
  if (state != State::Running) return;
  state = State::HeroDead;
  stopTime = engine::Time::Now();
  onHeroDied.Raise();
}

void Fight::HeroResurrected() {
  if (state != State::HeroDead) return;
  state = State::Running;
  // For example, with a limit of 60, a start at 100, death at 130 and resurrection at 140, the
  // start moves to 110, so at 150 there are 20 seconds left.
  startTime += engine::Time::Now() - stopTime;  // the time limit doesn't include the time that the hero lay dead
}

void Fight::Leave() {
  const bool isUndecided = state == State::Running || state == State::HeroDead;
  if (isUndecided) End(State::None, FightEnd::Lost);
  state = State::None;
}

void Fight::End(State newState, FightEnd end) {
  state = newState;
  stopTime = engine::Time::Now();
  onEnded.Raise(end);
}

std::optional<float> Fight::TimeLeft() const {
  if (timeLimit == 0) return {};
  const double now = state == State::Running ? engine::Time::Now() : stopTime;
  return std::max(0.0f, timeLimit - static_cast<float>(now - startTime));
}

}  // namespace app

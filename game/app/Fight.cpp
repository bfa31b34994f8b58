#include "game/app/Fight.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/config/Locations.h"

namespace app {

void Fight::Begin(std::shared_ptr<const config::DungeonLocation> where) {
  Leave();
  location = std::move(where);
  state = State::On;
  began = engine::Time::Now();
}

void Fight::Win() {
  if (state == State::On) End(State::Won, FightEnd::Won);
}

void Fight::Fall() {
  if (state != State::On) return;
  state = State::Fallen;
  stopped = engine::Time::Now();
  OnHeroFallen.Raise();
}

void Fight::Rise() {
  if (state == State::Fallen) state = State::On;
}

void Fight::GiveUp() {
  if (state == State::Fallen) End(State::None, FightEnd::Lost);
}

void Fight::Leave() {
  GiveUp();
  if (state == State::On) End(State::None, FightEnd::Left);
  state = State::None;
}

void Fight::End(State last, FightEnd end) {
  state = last;
  stopped = engine::Time::Now();
  OnEnded.Raise(*location, end);
}

std::optional<float> Fight::TimeLeft() const {
  if (!location || location->FightTime == 0) return {};
  const double now = state == State::On ? engine::Time::Now() : stopped;
  return std::max(0.0f, location->FightTime - static_cast<float>(now - began));
}

}  // namespace app

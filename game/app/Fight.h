#pragma once
#include <memory>
#include <optional>

#include "engine/core/Event.h"

namespace config {
struct Location;
}

namespace app {

enum class FightEnd { Won, Lost };

// The fight in the loaded location. It ends only once; anything that dies or burns afterwards changes nothing. A dead
// hero can be resurrected, so the fight is only lost when the player leaves it.
class Fight {
 public:
  void Begin(std::shared_ptr<const config::Location> newLocation);
  void Win();
  void HeroDied();
  void HeroResurrected();
  void Leave();  // loses the fight unless it's already over

  bool IsRunning() const { return state == State::Running; }
  bool IsWon() const { return state == State::Won; }
  bool IsHeroDead() const { return state == State::HeroDead; }
  std::optional<float> TimeLeft() const;  // seconds; nullopt if there is no time limit
  bool IsTimeOver() const { return IsRunning() && TimeLeft() == 0.0f; }

  engine::Event<> onHeroDied;
  // With the location of the fight, because another one may already be selected.
  engine::Event<const config::Location&, FightEnd> onEnded;

 private:
  enum class State { None, Running, HeroDead, Won };
  void End(State newState, FightEnd end);

  std::shared_ptr<const config::Location> location;
  State state = State::None;
  double startTime = 0, stopTime = 0;  // game time
};

}  // namespace app

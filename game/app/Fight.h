#pragma once
#include <optional>

#include "engine/core/Event.h"

namespace app {

enum class FightEnd { Won, Lost };

// The fight in the loaded location. It ends only once; anything that dies or burns afterwards changes nothing. A dead
// hero can be resurrected, so the fight is only lost when the player leaves it.
class Fight {
 public:
  void Begin(float newTimeLimit);  // seconds; 0 means none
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
  engine::Event<FightEnd> onEnded;

 private:
  enum class State { None, Running, HeroDead, Won };
  void End(State newState, FightEnd end);

  State state = State::None;
  float timeLimit = 0;
  double startTime = 0, stopTime = 0;  // game time
};

}  // namespace app

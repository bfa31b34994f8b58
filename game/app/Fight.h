#pragma once
#include <memory>
#include <optional>

#include "engine/core/Event.h"

namespace config {
struct DungeonLocation;
}

namespace app {

enum class FightEnd { Won, Lost, Left };

// The fight in the loaded location. It ends once, and whatever falls or burns afterwards changes nothing. A hero who
// has fallen may be called back to life, so he has lost only when he gives up.
class Fight {
 public:
  void Begin(std::shared_ptr<const config::DungeonLocation> where);
  void Win();
  void Fall();    // the hero's
  void Rise();    // he fights on
  void GiveUp();  // where he lies
  void Leave();   // for another load, or for good

  bool IsOn() const { return state == State::On; }
  bool IsWon() const { return state == State::Won; }
  std::optional<float> TimeLeft() const;  // seconds; none where nobody counts them
  bool IsTimeOver() const { return IsOn() && TimeLeft() == 0.0f; }

  engine::Event<> OnHeroFallen;
  // With the location that was fought in: another may already be chosen.
  engine::Event<const config::DungeonLocation&, FightEnd> OnEnded;

 private:
  enum class State { None, On, Fallen, Won };
  void End(State last, FightEnd end);

  std::shared_ptr<const config::DungeonLocation> location;
  State state = State::None;
  double began = 0, stopped = 0;  // game time
};

}  // namespace app

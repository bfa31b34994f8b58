#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

namespace creatures {
class HeroBody;
}

// Everything a player could lose: possessions, wheel spins and arena tokens and, while another screen covers a run, the
// scrolls and cooldowns in it. The hero's life doesn't count, because the fight goes on.
class LossTracker {
 public:
  std::vector<std::string> FindLosses();  // lost since the last call

  // Losses in a run while the player was on another screen. Call this before the player leaves the run, while they are
  // away and after they return.
  std::vector<std::string> FindLossesInRun();

 private:
  using Amounts = std::map<std::string, float>;
  Amounts Owned() const;
  void ListenToHud();
  static Amounts StateInRun(creatures::HeroBody& hero);
  static std::vector<std::string> Decreases(const Amounts& before, const Amounts& now);

  Amounts owned;
  engine::Ref<creatures::HeroBody> heroInRun;  // a new object in each run

  engine::Connection hudListener;  // of the current session
  Amounts stateWhenLeft;
  std::vector<std::string> lossesOnReturn;  // not reported yet
};

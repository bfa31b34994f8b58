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
// hero's life, scrolls and cooldowns in it.
class LossTracker {
 public:
  std::vector<std::string> FindLosses();  // lost since the last call

  // Losses in a run while the player was on another screen. Call this before the player leaves the run, while they are
  // away and after they return.
  //
  // They are measured exactly when the player leaves and returns. A moment later, a hit in the fight would look like a
  // loss: the blow of a heavy monster can take most of the hero's life.
  //
  // If the run has ended in the meantime, its scrolls count as lost, unless the player agreed to that or started
  // another fight.
  std::vector<std::string> FindLossesInRun(bool hasAgreed);

 private:
  using Amounts = std::map<std::string, float>;
  Amounts Owned() const;
  void ListenToHud();
  static Amounts StateInRun(creatures::HeroBody& hero);
  static std::vector<std::string> Decreases(const Amounts& before, const Amounts& now);

  Amounts owned;
  engine::Ref<creatures::HeroBody> heroInRun;  // a new object in each run
  bool isAway = false;                         // the run continues behind another screen

  engine::Connection hudListener;  // of the current session
  Amounts stateWhenLeft;
  std::vector<std::string> lossesOnReturn;  // not reported yet
};

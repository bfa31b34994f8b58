#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Ref.h"

namespace creatures {
class Player;
}

// Everything a player could lose: possessions, wheel spins and arena tokens and, while another screen covers a run, the
// hero's health, scrolls and cooldowns in it.
class LossTracker {
 public:
  std::vector<std::string> FindLosses();  // lost since the last call
  // Losses in a run while the player was on another screen. If the run has ended in the meantime, its scrolls count as
  // lost, unless the player agreed to that or started another fight. Call this before the player leaves the run, while
  // they are away and after they return.
  std::vector<std::string> FindLossesInRun(bool hasAgreed);

 private:
  using Amounts = std::map<std::string, float>;
  Amounts Owned() const;
  static Amounts StateInRun(creatures::Player& hero);
  static std::vector<std::string> Decreases(const Amounts& before, const Amounts& now);

  Amounts owned, runState;
  engine::Ref<creatures::Player> heroInRun;  // a new object in each run
  bool isAway = false;                       // the run continues behind another screen
};

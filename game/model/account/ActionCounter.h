#pragma once
#include <vector>

#include "engine/core/Event.h"

namespace online {
class Analytics;
}

namespace model {

class Hero;
class Account;

// Counts the player's actions: whenever they gain, spend or change something.
//
// If somebody plays on two computers, the game server gets two different saves and has to keep one. If the heroes have
// won the same experience in both, it keeps the save with more actions.
class ActionCounter {
 public:
  ActionCounter(int& savedCount, const online::Analytics& analytics);
  void AddHero(Hero& hero);  // also counts changes of this hero's gear and skills, and videos

 private:
  friend class UncountedActions;
  void Count();

  int& savedCount;
  int pauses = 0;  // number of UncountedActions that exist
  std::vector<engine::Connection> connections;
};

// While this exists, nothing counts as an action. Use it for what the player receives without doing anything, such as
// loot from fights or gifts from the server.
class UncountedActions {
 public:
  explicit UncountedActions(Account& account);
  ~UncountedActions();

 private:
  ActionCounter& counter;
};

}  // namespace model

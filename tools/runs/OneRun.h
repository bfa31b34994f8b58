#pragma once
#include <string>

class GameDriver;

namespace runs {

struct RunResult {
  std::string state;   // of the game flow after the run, such as "BossVictoryState"
  bool gotUp = false;  // the hero fell to a boss, and went on fighting
  double minutes = 0;
};

// Lets an average player finish the current run, and waits until its result has been shown. A hero who falls to a boss
// gets up again if the game offers it, which it does once in each fight.
RunResult PlayToTheEnd(GameDriver& game);

}  // namespace runs

#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "game/app/StartOptions.h"

namespace runs {

struct Fought {
  std::string end;  // the state of the game flow that the run ended in
  double seconds = 0;
  int rooms = 0;
  int repeats = 0;           // rooms that look like the one before
  int used = 0, missed = 0;  // of the things that can be used
  float lowestLife = 1;      // a share of all
};

// What a run sounds like: the recording, and when each sound began.
struct Listener {
  std::filesystem::path file;
  std::function<void(double seconds, const std::string& sound)> onPlayed;
};

// One run by the scripted player, until it is won or lost. An error if it takes longer than 15 minutes, or if nothing
// comes of it for a minute: no kill, no other room, no blow at the boss.
Fought Fight(int seed, const app::StartOptions& start, const Listener& listener = {});

}  // namespace runs

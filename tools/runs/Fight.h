#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "game/app/StartOptions.h"

namespace runs {

struct FightResult {
  std::string end;  // the game's state after the run
  double seconds = 0;
  int rooms = 0;
  int repeats = 0;           // rooms that look like the previous one
  int used = 0, missed = 0;  // interactive items
  float lowestLife = 1;      // as a fraction
  std::string attacks;       // what each attack of hero and monsters did, as a table
};

// Records the sound of a run, and is notified when each sound starts.
struct SoundRecorder {
  std::filesystem::path file;
  std::function<void(double seconds, const std::string& sound)> onPlayed;
};

// Plays one run with the fighting bot until it is won or lost. Throws if it takes longer than 15 minutes, or if
// there is no progress for a minute: no kill, no new room, no hit on the boss.
FightResult Fight(int seed, const app::StartOptions& start, const SoundRecorder& recorder = {});

}  // namespace runs

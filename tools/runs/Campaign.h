#pragma once
#include <string>

#include "game/config/PlayerClass.h"

namespace runs {

// How often somebody plays and upgrades their hero. At the end of a day, they close the game for a night, in which the
// hero earns something without them. Each day begins with errands and upgrades. In the first 21 dungeons, the tutorial
// leads everybody to upgrades after each run.
struct Habits {
  const char* name = "";
  double minutesPerDay = 120;         // in dungeons
  double minutesBetweenUpgrades = 0;  // 0: after each run
};

struct Campaign {
  config::PlayerClass hero{};
  Habits habits;
  int level = 36;      // of the monsters, at which it ends; they go on when heroes have reached their highest level
  int players = 4;     // each with another random seed
  int firstLevel = 1;  // at which the players begin; above 1, with a typical hero
};

// Players make their way through the dungeons: they fight like average players, go on after a victory, try again after
// a defeat, and spend all their gold on upgrades. Returns a table of how they did against monsters of different levels.
// Throws if the first dungeons take too long, or if a player gets stuck.
std::string PlayCampaign(const Campaign& campaign);

// A new player spends so many minutes in dungeons each evening. Lists the places and bosses that they see for the first
// time, and how far they get.
std::string ListDiscoveries(config::PlayerClass hero, int evenings, double minutes);

}  // namespace runs

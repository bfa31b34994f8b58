/*
 * Measures how dangerous dungeons are for a hero, with three sets of skills and three kinds of
 * players. MeasureDanger sets up new fights for each set, lets the players take turns in them, and
 * adds a line to the report that Describe fills in.
 */
#include "tools/runs/Danger.h"

#include <fmt/format.h>

#include "tests/bots/ThinkingBot.h"
#include "tests/bots/TypicalFights.h"

namespace runs {

namespace {

struct Build {
  const char* name;
  std::vector<const char*> skills;
};

// The third skill makes the difference in a dangerous fight.
const Build builds[] = {{"heal", {"fire_1", "air_1", "water_1"}},
                        {"stun", {"fire_1", "air_1", "earth_1"}},
                        {"neither", {"fire_1", "air_1", "air_2"}}};

std::string Describe(const char* player, const DungeonTally& tally) {
  // Life is a fraction, so 0.25 is shown as 25 %.
  return fmt::format(" | {}: life {:3.0f} %, down to {:2.0f} %, in danger {:3.1f} times a run, killed {:3.1f} times",
                     player, 100 * tally.MeanLife(), 100 * tally.lowestLife, tally.PerRun(tally.frights),
                     tally.PerRun(tally.deaths));
}

}  // namespace

std::string MeasureDanger(config::PlayerClass hero, int level, double minutes) {
  const std::string name = hero == config::PlayerClass::Drow ? "drow" : "dwarf";
  std::string report;
  for (const Build& build : builds) {
    // Made anew for each build, because the last player of the previous build was removed.
    TypicalFights typical(hero, level);
    std::vector<std::string> skills;
    for (const char* skill : build.skills) skills.push_back(fmt::format("{}_{}", name, skill));
    typical.EquipSkills(skills);

    // This uses the player that TypicalFights starts with, so it has to run before SetPlayer
    // replaces that one.
    const DungeonTally hasty = typical.InDungeons(minutes);
    typical.SetPlayer(std::make_unique<ThinkingBot>());
    const DungeonTally careful = typical.InDungeons(minutes);
    typical.SetPlayer(nullptr);
    const DungeonTally alone = typical.InDungeons(minutes);
    report += fmt::format("\n  {:<5} level {:>2}, {:<7}", name, level, build.name) + Describe("hasty", hasty) +
              Describe("careful", careful) + Describe("alone", alone);
  }
  return report;
}

}  // namespace runs

/*
 * Lets three kinds of player fight with the same typical hero and puts a row of figures for each
 * into one report. MeasureRhythm keeps a single TypicalFights and swaps its player before each
 * measurement, and the two Describe overloads turn the tallies of dungeons and bosses into the
 * halves of a row. The last player stays in place, so the final figures for deeper levels come
 * from a hero without a player.
 */
#include "tools/runs/Rhythm.h"

#include <fmt/format.h>

#include "tests/bots/ThinkingBot.h"
#include "tests/bots/TypicalFights.h"

namespace runs {

namespace {

std::string Describe(const DungeonTally& tally) {
  // Tallies hold minutes and fractions, so they are multiplied by 60 and 100 to get seconds and
  // percent: 0.5 minutes print as 30 s, and a worst hit of 0.25 as 25 %.
  return fmt::format(
      "{:4.0f} s | {:4.1f} packs ask, last monster {:3.1f} s | lost {:4.2f} lives to heavy blows, {:4.2f} to others, "
      "{:3.0f} % at once | in danger {:3.1f} times, killed {:4.2f} | {:5.0f} xp/min",
      60 * tally.PerRun(tally.minutes), tally.PerRun(tally.announcing), 60 * tally.atLastEnemy / tally.fights,
      tally.PerRun(tally.lostToHeavyBlows), tally.PerRun(tally.lostToOthers), 100 * tally.worstHit,
      tally.PerRun(tally.frights), tally.PerRun(tally.deaths), tally.ExperiencePerMinute());
}

std::string Describe(const FightTally& bosses) {
  return fmt::format(" | bosses: {:3.0f} % won, {:2.0f} s, {:4.2f} lives, {:.0f} % at once", 100 * bosses.Chance(),
                     bosses.Length(), bosses.Cost(), 100 * bosses.worstHit);
}

}  // namespace

std::string MeasureRhythm(config::PlayerClass hero, int level, double minutes) {
  constexpr int fightsPerBoss = 5, deeper = 3;
  TypicalFights typical(hero, level);
  const std::string title = fmt::format("\n{:<5} {:>2} ", engine::NameOf(hero), level);
  std::string report;
  const auto measure = [&](const char* name, std::unique_ptr<FightingBot> player) {
    typical.SetPlayer(std::move(player));
    report += fmt::format("{}{:<7} ", title, name) + Describe(typical.InDungeons(minutes)) +
              Describe(typical.AgainstBosses(fightsPerBoss));
  };
  measure("careful", std::make_unique<ThinkingBot>());
  measure("hasty", std::make_unique<FightingBot>());
  measure("alone", nullptr);
  const double ofMonsters = typical.InDungeons(minutes, deeper).worstHit;
  const double ofBosses = typical.AgainstBosses(fightsPerBoss, {.levelsAbove = deeper}).worstHit;
  return report + fmt::format("{}{} levels deeper, a hit of monsters takes up to {:.0f} %, and of bosses {:.0f} %",
                              title, deeper, 100 * ofMonsters, 100 * ofBosses);
}

}  // namespace runs

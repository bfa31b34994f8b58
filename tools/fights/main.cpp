/*
 * Goes through the levels of the shipped tables from the lowest to the highest, both included, and
 * prints a row for each of two heroes, with their results against bosses on the left and against
 * packs on the right.
 */
#include <fmt/format.h>

#include "tools/fights/Balance.h"

// Prints how typical heroes fare against opponents of their level, calculated from the numbers alone.
int main() {
  constexpr int fightsPerBoss = 25, fightsPerPack = 2;
  const config::StuffTables& stuff = config::ShippedTables();
  fmt::print("{:>5}{:<13}{:>22}{:>22}\n", "", "", "boss: won, s, life", "pack: won, s, life");
  for (int level = stuff.Levels.lowest; level <= stuff.Levels.highest; ++level) {
    for (const char* id : {"dwarf_male", "drow_female"}) {
      const fights::TypicalHero typical(stuff, id, level);
      const fights::Result boss = fights::AgainstBosses(stuff, typical.hero, fightsPerBoss);
      const fights::Result pack = fights::AgainstPacks(stuff, typical.hero, fightsPerPack);
      // Without boss fights the row is left out, and the pack results with it.
      if (boss.fights == 0) continue;
      fmt::print("{:>5} {:<12}{:>9.0f} % {:>4.1f}{:>4.0f} %{:>11.0f} % {:>4.1f}{:>4.0f} %\n", level, id,
                 100 * boss.Chance(), boss.seconds, 100 * boss.cost, 100 * pack.Chance(), pack.seconds,
                 100 * pack.cost);
    }
  }
}

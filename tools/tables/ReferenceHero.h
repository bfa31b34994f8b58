#pragma once
#include "game/config/TablesDocument.h"
#include "tools/tables/Curves.h"

namespace tables {

// A hero who keeps up with their level: rare gear in every slot, sharpened as far as possible, the first three skills
// upgraded, and gems for the remaining gold. Calculated from the tables and the rules of combat, but without walking,
// dodging or luck.
struct ReferenceHero {
  float life = 0, damage = 0;  // as shown in the menu; damage per second
  float damageInFight = 0;     // including haste, critical hits and skills

  static ReferenceHero At(int level, config::PlayerClass hero, const Curves& curves,
                          const config::TablesDocument& tables);
};

// For a hero who fights all the time.
float HoursTo(int level, const Curves& curves, const config::TablesDocument& tables);
// Only a rough estimate: `runs_tool balance` measures real fights.
float BossSeconds(int level, config::PlayerClass hero, const Curves& curves, const config::TablesDocument& tables);
// The cost of sharpening and three skills, as a fraction of the gold earned in the last six levels.
float SpentFraction(int level, const Curves& curves, const config::TablesDocument& tables);

}  // namespace tables

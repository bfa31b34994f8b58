#pragma once
#include "game/config/StuffStorageData.h"

namespace tables {

// A hero who keeps up with his level: rare gear in every slot, sharpened as far as he may, his first three skills
// raised, gems for the gold that is left. All by the tables and the rules of the fight, but without walking, dodging
// and luck.
struct EqualHero {
  float life = 0, damage = 0;  // as his menu shows them, damage a second
  float damageInFight = 0;     // with haste, critical hits and skills

  static EqualHero At(int level, config::PlayerClass hero, const config::StuffStorageData& tables);
};

// The road of a hero who fights all the time.
float HoursTo(int level, const config::StuffStorageData& tables);
float BossSeconds(int level, config::PlayerClass hero, const config::StuffStorageData& tables);
// Sharpening and three skills, as a share of the gold that a level brings.
float SpentShare(int level, const config::StuffStorageData& tables);

}  // namespace tables

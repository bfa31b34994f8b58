#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/online/Messages.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"

// Several fights, and how they ended.
struct FightTally {
  int fights = 0, won = 0;
  double seconds = 0;  // of all fights together
  // Lost in all fights together: 0.75 if a quarter of the hero's life is left, and 1 in a defeat. Another 1 if the hero
  // has got up again.
  double lives = 0;
  double bosses = 0;    // killed in all fights together; a boss with a quarter of its life left counts as 0.75
  double worstHit = 0;  // the most life that a single one has taken, as a fraction of a full life

  double Chance() const { return PerFight(won); }
  double Length() const { return PerFight(seconds); }
  double Cost() const { return PerFight(lives); }
  double CostPerBoss() const { return lives / std::max(0.1, bosses); }  // tells defeats by a hair from hopeless ones
  void operator+=(const FightTally& other);

 private:
  double PerFight(double sum) const { return sum / std::max(1, fights); }
};

// What happened while a hero walked through dungeons.
struct DungeonTally {
  static constexpr double fightsInRun = 11;  // because the last monster of each pack drops a scroll

  double minutes = 0, experience = 0;
  double walking = 0, atLastEnemy = 0;            // minutes without an enemy, and with a single one
  double life = 0;                                // the hero's life as a fraction, times the minutes spent with it
  double lowestLife = 1;                          // likewise, a fraction
  double lostToHeavyBlows = 0, lostToOthers = 0;  // lives, like `FightTally::lives`
  double worstHit = 0;                            // like `FightTally::worstHit`
  int fights = 0, frights = 0;                    // against packs; a fright takes the hero below half of their life
  int announcing = 0;                             // packs that have announced a heavy blow
  int deaths = 0;

  double ExperiencePerMinute() const { return experience / minutes; }
  double MeanLife() const { return life / minutes; }
  // How many of these a run has until the portal opens.
  double PerRun(double sum) const { return fightsInRun * sum / std::max(1, fights); }
  void operator+=(const DungeonTally& other);
};

// Which bosses a hero fights.
struct BossChoice {
  std::function<bool(const std::string& boss)> isIncluded = [](auto&) { return true; };
  int levelsAbove = 0;  // above the hero
};

// What the player hasn't improved for a while, in hero levels: 3 means that the gear, with its sharpening and gems, or
// the skills are those of a typical hero three levels lower.
struct Neglect {
  int gear = 0, skills = 0;
};
// Each of these costs between one boss fight in ten and one in five. Gear matters more than skills: it gets 13 % better
// with each level, but skills can only be upgraded at every second one.
constexpr Neglect neglectedGear{.gear = 1}, neglectedSkills{.skills = 4};

// Lets a typical hero of some level fight in the real game, one fight after another. Without drawing, a fight of 20 s
// takes less than 100 ms.
class TypicalFights {
 public:
  TypicalFights(config::PlayerClass hero, int level, int seed = 1, const Neglect& neglect = {});

  // Changes who controls the hero. At first, this is an average player. If it is null, the hero fights alone.
  void SetPlayer(std::unique_ptr<FightingBot> value) { player = std::move(value); }
  // Lets the hero get up again once in each fight against a boss, as nearly all players do after a defeat.
  void GetUpAgain() { getsUpAgain = true; }
  // Replaces the hero's skills by others, such as "dwarf_fire_2", at the highest level that the hero can have.
  void EquipSkills(const std::vector<std::string>& ids);

  FightTally Fight(std::shared_ptr<const config::Location> location);
  // Fights each boss that lives in a dungeon of the hero's level.
  FightTally AgainstBosses(int fightsEach, const BossChoice& choice = {});
  // Fights a hero of the same level in the arena, who is as tough as for a player with this many stars. Each seed gives
  // the opponent other skills. Here, the player uses each skill as soon as it is ready. An average player waits until
  // an enemy is near, but two drow shoot at each other from far away.
  FightTally InArena(online::CharacterType opponent, int stars, int seed);
  // Walks through the first of these dungeons until the hero has met this many packs of monsters, or dies.
  FightTally AgainstPacks(int packs);
  // Walks through the dungeons of the hero's level, for some minutes altogether. Their monsters may be some levels
  // above the hero. A hero who dies starts again.
  DungeonTally InDungeons(double minutes, int levelsAbove = 0);
  // Walks through these dungeons twice, for some minutes each. The first time, nobody presses anything, and the hero
  // fights alone. Returns how many times as much experience they gain when the player uses their skills.
  double GainFromPlaying(double minutes);

 private:
  void Enter(std::shared_ptr<const config::Location> location);
  void EnterEndlessDungeon(const config::Location& original, int levelsAbove = 0);
  void WalkFor(double minutes, DungeonTally& tally);
  FightTally FightUntil(const std::function<bool()>& isWon);
  void GetUp();

  const config::PlayerClass heroClass;
  const int level;
  GameDriver game;
  std::unique_ptr<FightingBot> player = std::make_unique<FightingBot>();
  bool getsUpAgain = false;
};

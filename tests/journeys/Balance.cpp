#include "tests/bots/ThinkingBot.h"
#include "tests/bots/TypicalFights.h"

using config::PlayerClass;

namespace {

constexpr PlayerClass heroes[] = {PlayerClass::Dwarf, PlayerClass::Drow};

}  // namespace

// Checks the parts of the balance that players notice: how long fights last, how much health they cost, and that they
// can be won.
TEST(Balance, FightsAreWinnableAndOfReasonableLength) {
  constexpr int fightsPerBoss = 4, packsPerLevel = 6;
  // Averages of all boss fights. If one of the hero's two attacking skills did nothing, they would be four seconds
  // longer. Each time a hero gets up again costs one more life.
  struct {
    PlayerClass hero;
    double seconds, lives;
  } constexpr expected[] = {{PlayerClass::Dwarf, 21, 0.57}, {PlayerClass::Drow, 19, 0.57}};
  for (const auto& [hero, seconds, lives] : expected) {
    SCOPED_TRACE(engine::NameOf(hero));
    FightTally bosses, packs;
    for (const int level : {1, 8, 16, 24, 26, 32, 40, 50}) {
      TypicalFights typical(hero, level);
      typical.GetUpAgain();
      const FightTally bossesOfLevel = typical.AgainstBosses(fightsPerBoss);
      EXPECT_GE(bossesOfLevel.Chance(), 0.5) << "level " << level;
      EXPECT_GE(bossesOfLevel.Length(), 10) << "level " << level;
      EXPECT_LE(bossesOfLevel.Length(), 30) << "level " << level;
      bosses += bossesOfLevel;
      packs += typical.AgainstPacks(packsPerLevel);
    }
    EXPECT_GE(bosses.Chance(), 0.85);
    EXPECT_NEAR(bosses.Length(), seconds, 2);
    EXPECT_NEAR(bosses.Cost(), lives, 0.1);

    EXPECT_EQ(packs.won, packs.fights);
    EXPECT_GE(packs.Length(), 6);
    EXPECT_LE(packs.Length(), 14);
    EXPECT_LE(packs.Cost(), 0.3);  // this player doesn't answer heavy blows
  }
}

// In dungeons, a heavy blow costs so much life that armour, shields and heals are felt, and deeper monsters are
// dangerous. Heroes who fight alone take every blow, so they die in about every second pack: dungeons need a player.
// The limits leave room for luck: over hours, they die 5.3 and 4 times a run.
TEST(Balance, MonstersHurtWithoutOftenKillingThoseWhoFightAlone) {
  constexpr double minutes = 20;
  for (const auto& [level, deathsAlone] : {std::pair{24, 6.5}, {36, 5.2}}) {
    DungeonTally atLevel, deeper, alone;
    for (const PlayerClass hero : heroes) {
      TypicalFights typical(hero, level);
      atLevel += typical.InDungeons(minutes);
      deeper += typical.InDungeons(minutes, 6);
      typical.SetPlayer(nullptr);
      alone += typical.InDungeons(minutes);
    }
    EXPECT_LE(atLevel.deaths, 1) << level;
    EXPECT_LT(atLevel.lowestLife, 0.5) << level;
    EXPECT_LT(deeper.lowestLife, 0.4) << level;
    EXPECT_LE(alone.PerRun(alone.deaths), deathsAlone) << level;
  }
}

// Most packs of a run announce a heavy blow, which takes up to half of a life. Players who keep a skill for it are
// rarely in danger. Others die now and then, because they have no heal: up to three times with other seeds.
TEST(Balance, HeavyBlowsFrightenPlayersWhoDontAnswerThem) {
  constexpr double minutes = 20;
  for (const int level : {10, 24, 40}) {
    DungeonTally hasty, careful;
    for (const PlayerClass hero : heroes) {
      TypicalFights typical(hero, level);
      const std::string name = hero == PlayerClass::Drow ? "drow" : "dwarf";
      typical.EquipSkills({name + "_fire_1", name + "_air_1", name + "_earth_1"});
      hasty += typical.InDungeons(minutes);
      typical.SetPlayer(std::make_unique<ThinkingBot>());
      careful += typical.InDungeons(minutes);
    }
    EXPECT_GE(hasty.PerRun(hasty.frights), 0.4) << level;
    EXPECT_LE(hasty.PerRun(hasty.frights), 4) << level;
    EXPECT_LT(hasty.lowestLife, 0.4) << level;
    EXPECT_LE(careful.PerRun(careful.frights), 0.6 * hasty.PerRun(hasty.frights)) << level;
    EXPECT_LE(hasty.deaths + careful.deaths, 4) << level;
  }
}

// Heroes also fight alone. But it must be worth using their skills, even if the player hasn't upgraded them for a
// while.
TEST(Balance, PlayingPaysOff) {
  constexpr double minutes = 10;
  constexpr int levels[] = {16, 32, 50}, missingUpgrades = 2;
  for (const PlayerClass hero : heroes) {
    double upgraded = 0, neglected = 0;
    for (const int level : levels) {
      TypicalFights typical(hero, level);
      upgraded += typical.GainFromPlaying(minutes) / std::size(levels);

      const model::Hero& character = app::App::SavedGame().Hero();
      for (const auto& skill : character.skills) skill->SetLevel(skill->Level() - missingUpgrades);
      character.onSkillsChanged.Raise();
      neglected += typical.GainFromPlaying(minutes) / std::size(levels);
    }
    EXPECT_GE(upgraded, 1.4) << engine::NameOf(hero);
    EXPECT_GE(neglected, 1.2) << engine::NameOf(hero);
  }
}

// Opponents get stronger and weaker with the heroes. If this fails, heroes or opponents probably behave differently
// than before. Then adjust the constants in game/server/FairFight.cpp.
TEST(Balance, ArenaFightsAreFairAndLongEnough) {
  constexpr int typicalStars = 20, fightsPerOpponent = 20;
  FightTally all;
  for (const PlayerClass hero : heroes) {
    for (const int level : {12, 16, 24, 28, 34, 42, 50}) {
      TypicalFights typical(hero, level);
      for (int seed = 1; seed <= fightsPerOpponent; ++seed) {
        all += typical.InArena(online::CharacterType::Dwarf, typicalStars, seed);
        all += typical.InArena(online::CharacterType::Drow, typicalStars, seed);
      }
    }
  }
  EXPECT_NEAR(all.Chance(), 0.7, 0.08);
  EXPECT_NEAR(all.Length(), 16, 1);
}

// With the first place of a season, players would win far more crystals than they pay for fights. It takes 80 stars, so
// even heroes with the best skills must stop winning long before that.
TEST(Balance, BestSkillsDontWinTheFirstPlaceOfTheArena) {
  constexpr int stars = 60, fightsPerOpponent = 10;
  const std::pair<PlayerClass, std::vector<std::string>> strongest[] = {
      {PlayerClass::Dwarf, {"dwarf_fire_3", "dwarf_air_1", "dwarf_earth_3"}},
      {PlayerClass::Drow, {"drow_fire_3", "drow_fire_5", "drow_earth_1"}}};
  FightTally all;
  for (const auto& [hero, skills] : strongest) {
    TypicalFights strong(hero, 50);
    strong.EquipSkills(skills);
    for (int seed = 1; seed <= fightsPerOpponent; ++seed) {
      all += strong.InArena(online::CharacterType::Dwarf, stars, seed);
      all += strong.InArena(online::CharacterType::Drow, stars, seed);
    }
  }
  EXPECT_LT(all.Chance(), 0.4);
}

#include "tools/runs/Campaign.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/core/Enumeration.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/LootRecipient.h"
#include "game/model/modes/OfflineEarnings.h"
#include "game/ui/screens/results/LevelUpWindow.h"
#include "tests/bots/GameDriver.h"
#include "tests/bots/UpgradingBot.h"
#include "tools/runs/Errands.h"
#include "tools/runs/OneRun.h"

namespace runs {

namespace {

constexpr int firstDungeons = 21;                   // of the first two hours, in which new players learn everything
constexpr double mostMinutesOfFirstDungeons = 120;  // on average
constexpr int strongBossLevel = 15;                 // from here on, bosses ask for a good hero
constexpr int triesUntilStuck = 12;                 // at one dungeon; they take about an hour

// One try to win a dungeon, and what the player did with the gold.
struct Try {
  int dungeon = 0, monsterLevel = 0, heroLevel = 0;
  int number = 0;  // 1 for the first try at this dungeon
  RunResult result;
  int earned = 0, purse = 0;  // gold; purse: after the upgrades
  bool isLastOfDay = false;
};

// Several tries of one or more players.
class Tally {
 public:
  void Add(const Try& run);
  std::string Row(const std::string& levels) const;

 private:
  int runs = 0, fights = 0, won = 0, falls = 0;  // fights: against bosses
  int mostTries = 0;
  int levelsAbove = 0;  // how far the monsters were above the hero, added up over all runs
  double minutes = 0, earned = 0, purse = 0;
};

void Tally::Add(const Try& run) {
  const std::string& end = run.result.state;
  ++runs;
  fights += end != "DeathState";  // monsters killed the hero before the boss
  won += end == "BossVictoryState";
  falls += run.result.gotUp || end == "DefeatedByBossState";
  mostTries = std::max(mostTries, run.number);
  levelsAbove += run.monsterLevel - run.heroLevel;
  minutes += run.result.minutes;
  earned += run.earned;
  purse += run.purse;
}

std::string Tally::Row(const std::string& levels) const {
  if (runs == 0) return {};
  const double fightsOrOne = std::max(1, fights), goldPerMinute = std::max(1.0, earned / minutes);
  return fmt::format("\n  {:>8} {:>11} {:>4.0f} % {:>4.0f} % {:>11} {:>7} {:>14.1f} {:>9.1f} {:>17.0f}", levels, fights,
                     100 * (fights - won) / fightsOrOne, 100 * falls / fightsOrOne, runs - fights, mostTries,
                     minutes / std::max(1, won), 1.0 * levelsAbove / runs, purse / runs / goldPerMinute);
}

// Tries: the most of one player for one dungeon. Ahead by: how many levels the monsters are above the hero. Gold: how
// many minutes of income are left after the upgrades.
constexpr const char* header =
    "\n  monsters boss fights   lost   fell  other deaths  tries  min a victory  ahead by  minutes of gold";

class SimulatedPlayer {
 public:
  SimulatedPlayer(config::PlayerClass hero, const Habits& habits, int seed, int level = 1)
      : habits(habits), game({.offscreen = true, .seed = seed, .start = {.hero = hero}}) {
    if (level > 1) game.LevelUpTo(level);
  }

  Try Play();  // until the hero is ready for the next run

 private:
  void GoToHall();
  void SleepOneNight();
  void CloseLevelUpWindow();  // if it is open
  void Upgrade();

  const Habits habits;
  GameDriver game;
  int dungeon = 0, tries = 0;
  double minutesToday = 0, minutesSinceUpgrade = 0;  // in dungeons
};

Try SimulatedPlayer::Play() {
  game.EnterLocation();
  const config::Location& location = *app::App::Game().Location();
  const model::Hero& hero = app::App::SavedGame().Hero();
  const int number = location.LevelToDisplay();  // of the dungeon, while `level` is that of its monsters
  tries = number == dungeon ? tries + 1 : 1;
  dungeon = number;
  Try run{.dungeon = dungeon, .monsterLevel = location.level, .heroLevel = hero.Level(), .number = tries};

  const int gold = hero.Gold();
  run.result = PlayToTheEnd(game);
  run.earned = hero.Gold() - gold;

  GoToHall();
  minutesToday += run.result.minutes;
  minutesSinceUpgrade += run.result.minutes;
  run.isLastOfDay = minutesToday >= habits.minutesPerDay;
  if (run.isLastOfDay) {
    SleepOneNight();
    RunErrands(game);
    CloseLevelUpWindow();
  }
  const bool isNew = dungeon <= firstDungeons;
  if (isNew || run.isLastOfDay || minutesSinceUpgrade >= habits.minutesBetweenUpgrades) Upgrade();
  run.purse = hero.Gold();
  return run;
}

void SimulatedPlayer::GoToHall() {
  CloseLevelUpWindow();
  // After a death in the dungeon, the next run has already begun.
  game.PlayUntil("hall", 20, [] {
    const bool isInRun = GameDriver::State() == "GameState";
    app::App::FSM().Event(isInRun ? app::Event::ShowHall : app::Event::LeaveResult);
    return GameDriver::State() == "MenuState";
  });
  game.Play(1);
}

void SimulatedPlayer::SleepOneNight() {
  constexpr double night = 8 * 60;  // minutes
  constexpr int payments = 2;       // because players double what the night has brought
  const model::Absence absence = model::AbsenceOf(app::App::SavedGame().Hero(), night, engine::FromSeconds(night * 60));
  int experience = absence.worth;
  for (int i = 0; i < payments; ++i) {
    const auto paid = model::EarnOffline(absence, experience, app::App::SavedGame().Account(), false,
                                         app::Session<combat::HeroStats>().LootRecipient());
    experience = paid.experience;
  }
  minutesToday = 0;
  game.SetDate(engine::DateTime::UtcNow() + std::chrono::days(1));
  CloseLevelUpWindow();
}

void SimulatedPlayer::CloseLevelUpWindow() {
  game.Play(1);
  if (dynamic_cast<ui::LevelUpWindow*>(GameDriver::TopWindow())) game.Press(engine::Key::Enter);
  game.Play(1);
}

void SimulatedPlayer::Upgrade() {
  UpgradingBot(game).UpgradeHero();
  minutesSinceUpgrade = 0;
  if (GameDriver::State() == "MenuState") return;
  app::App::FSM().Event(app::Event::ShowHall);
  game.WaitForState("MenuState");
}

}  // namespace

std::string PlayCampaign(const Campaign& campaign) {
  constexpr int levelsPerRow = 3;
  std::map<int, Tally> rows;  // by the lowest level of the monsters
  Tally strongBosses;
  double firstMinutes = 0;  // that a player needs for the first dungeons
  bool isStuck = false;
  for (int seed = 1; seed <= campaign.players && !isStuck; ++seed) {
    SimulatedPlayer player(campaign.hero, campaign.habits, seed, campaign.firstLevel);
    for (Try run; run.monsterLevel < campaign.level && !isStuck;) {
      run = player.Play();
      isStuck = run.number > triesUntilStuck;
      rows[run.monsterLevel - (run.monsterLevel - 1) % levelsPerRow].Add(run);
      if (run.monsterLevel >= strongBossLevel) strongBosses.Add(run);
      if (run.dungeon <= firstDungeons) firstMinutes += run.result.minutes / campaign.players;
    }
  }

  std::string report = fmt::format("{}, {}", engine::NameOf(campaign.hero), campaign.habits.name);
  if (firstMinutes > 0)
    report += fmt::format(": the first {} dungeons take {:.0f} minutes", firstDungeons, firstMinutes);
  report += header;
  for (const auto& [level, tally] : rows) report += tally.Row(fmt::format("{}-{}", level, level + levelsPerRow - 1));
  report += strongBosses.Row(fmt::format("{}+", strongBossLevel));
  if (isStuck || firstMinutes > mostMinutesOfFirstDungeons) throw std::runtime_error(report);
  return report;
}

std::string ListDiscoveries(config::PlayerClass hero, int evenings, double minutes) {
  constexpr int seed = 1;
  SimulatedPlayer player(hero, {.minutesPerDay = minutes, .minutesBetweenUpgrades = minutes}, seed);
  std::set<std::string> seen;
  std::string report = fmt::format("{}, {:.0f} minutes each evening:", engine::NameOf(hero), minutes);
  const auto see = [&](const std::string& name) {
    if (seen.insert(name).second) report += "\n      " + name;
  };
  for (int evening = 1; evening <= evenings; ++evening) {
    report += fmt::format("\n  evening {}", evening);
    Try run;
    while (!run.isLastOfDay) {
      run = player.Play();
      const config::Location& dungeon = app::App::Service<config::Tables>().dungeons.At(run.dungeon - 1);
      see(engine::Translate(dungeon.localeID));
      see(dungeon.EnemyName());
    }
    report += fmt::format("\n      up to dungeon {} and level {}", run.dungeon, run.heroLevel);
  }
  return report;
}

}  // namespace runs

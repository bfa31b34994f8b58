/*
 * Gathers gold, crystals, boss fights and time for each hero level, and prints them beside the
 * planned curves. Update has to follow each frame, since it adds one frame of time and notices the
 * start and end of a fight by comparing with the frame before. Gold and crystals arrive through an
 * event instead, between two updates.
 */
#include "tools/runs/Pace.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/Account.h"
#include "game/model/account/SavedGame.h"
#include "game/run/Run.h"
#include "game/world/rooms/Room.h"
#include "tools/tables/Lists.h"

namespace runs {

namespace {

// Becomes false as soon as the hero or the boss is dead or the hero leaves the room, which
// UpdateBoss takes as the end of the fight.
bool IsFightingBoss() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  if (!hero || !hero->CurrentRoom() || !hero->CurrentRoom()->IsBossRoom()) return false;
  if (app::App::Game().Location()->mode != config::Mode::Dungeons) return false;
  return hero->IsAlive() && app::Session<run::Run>().IsBossAlive();
}

}  // namespace

void Pace::Update() {
  if (!app::App::HasGame() || !app::App::SavedGame().Account().IsHeroSelected()) return;
  const model::Hero& hero = app::App::SavedGame().Hero();
  // The handler below keeps this reference after Update returns. That works because entries of a
  // std::map stay in place when others are added.
  Level& level = levels[hero.Level()];
  // A dungeon of 0 marks an entry that was just created, so the starting values are taken once for
  // each level.
  if (level.dungeon == 0)
    level = {.dungeon = hero.AvailableDungeon() + 1, .began = minutes, .purse = static_cast<double>(hero.Gold())};
  // Connects again in each frame, because the game restarts after every night.
  resourceConnection = hero.Context().analytics.onResource.Connect(
      [&](std::string_view kind, int amount, const online::Reason& reason, auto&) {
        if (kind == "gold") CountGold(level, amount, reason.name == "boss_loot" ? "loot" : reason.name);
        if (kind == "crystals") crystals[std::string(reason.name)] += amount;
      });
  // The handler is connected before this, so gold spent in the hall counts although its time
  // doesn't.
  if (!app::App::Game().isInLocation) return;
  // 60 frames a second make 3600 a minute.
  constexpr double minutesPerFrame = 1.0 / 3600;
  minutes += minutesPerFrame;
  level.minutes += minutesPerFrame;
  UpdateBoss(level);
}

void Pace::CountGold(Level& level, int amount, std::string_view reason) {
  if (amount > 0) {
    level.earned += amount;
    level.earnedBy[std::string(reason)] += amount;
  } else {
    // The amount isn't positive here: -30 raises the spent gold by 30.
    level.spent -= amount;
    ++purchases;
  }
}

void Pace::UpdateBoss(Level& level) {
  const bool isFighting = IsFightingBoss();
  if (isFighting && !isAtBoss) bossBegan = minutes;
  if (!isFighting && isAtBoss) {
    // The fight counts for the level that the hero has when it ends. A hero who is gone counts as
    // lost.
    const auto* hero = app::FindInSession<creatures::HeroBody>();
    ++level.bosses;
    level.lost += !hero || !hero->IsAlive();
    level.atBosses += minutes - bossBegan;
    level.runs += minutes - runBegan;
    runBegan = minutes;
  }
  isAtBoss = isFighting;
}

std::string Pace::Table() const {
  const tables::Curves curves = tables::Lists(engine::ContentFolder() / "tables/lists").curves;
  std::string report = fmt::format(
      "\n  gold buys something every {:.1f} minutes (target: 10); the purse is shown in minutes of planned income"
      "\n  level  after  takes (plan)  gold/min  found (plan)  spent  purse  dungeon  runs  min (4-6)  boss s (15-25)"
      "  lost",
      minutes / std::max(1, purchases));
  for (const auto& [number, level] : levels) {
    // At least 1, to avoid dividing by zero. A level of half a minute therefore shows its whole
    // gold as gold per minute.
    const double bosses = std::max(1, level.bosses), time = std::max(1.0, level.minutes);
    const double planned = curves.GoldPerMinute(number);
    const auto found = level.earnedBy.find("loot");
    // The purse is divided by the planned income: 300 gold at 100 a minute is 3 minutes.
    report += fmt::format(
        "\n  {:>5} {:>6.0f} {:>6.1f} {:>6.1f} {:>9.0f} {:>6.0f} {:>6.0f} {:>4.0f} % {:>6.0f} {:>8} {:>5} {:>10.1f} "
        "{:>15.0f} {:>5}",
        number, level.began, level.minutes, curves.MinutesPerLevel(number), level.earned / time,
        found == level.earnedBy.end() ? 0 : found->second / time, planned,
        100 * level.spent / std::max(1.0, level.earned), level.purse / planned, level.dungeon, level.bosses,
        level.runs / bosses, 60 * level.atBosses / bosses, level.lost);
    // Names only sources of more than a twentieth of the level's gold.
    for (const auto& [reason, amount] : level.earnedBy)
      if (amount > level.earned / 20) report += fmt::format("  {} {:.0f} %", reason, 100 * amount / level.earned);
  }
  report += "\n  crystals:";
  for (const auto& [reason, amount] : crystals) report += fmt::format("  {} {:+}", reason, amount);
  return report;
}

}  // namespace runs

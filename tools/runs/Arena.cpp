#include "tools/runs/Arena.h"

#include <fmt/format.h>

#include <map>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/States.h"
#include "game/config/StuffTables.h"
#include "game/foundation/StateMachine.h"
#include "game/server/Opponents.h"
#include "tests/support/FightingBot.h"
#include "tests/support/GameDriver.h"

namespace runs {

using online::CharacterType;

namespace {

struct Tally {
  int fights = 0, won = 0;
  double seconds = 0;

  double WonPercent() const { return 100.0 * won / std::max(1, fights); }
  double AverageSeconds() const { return seconds / std::max(1, fights); }
  void operator+=(const Tally& other) {
    fights += other.fights;
    won += other.won;
    seconds += other.seconds;
  }
};

Tally Fight(GameDriver& game, const server::Matchup& matchup, int seed) {
  constexpr double timeout = 60;
  const auto opponent = std::make_shared<online::ArenaBotDto>(
      server::MakeOpponent(app::App::Service<config::StuffTables>(), matchup, seed));
  app::App::Game().CustomLocation = std::make_shared<config::ArenaLocation>(opponent, opponent->Name, matchup.Level);
  app::App::FSM().Event(app::events::LoadLocation);
  game.EnterLocation();
  FightingBot bot;
  const double start = engine::Time::Now();
  while (GameDriver::State() == app::states::Game) {
    bot.Update();
    game.Frame();
    if (engine::Time::Now() - start > timeout) throw std::runtime_error("the fight does not end");
  }
  return {1, GameDriver::State() == app::states::ArenaVictory, engine::Time::Now() - start};
}

}  // namespace

std::string PlayArena(const std::vector<int>& levels, int stars, int fights) {
  constexpr std::pair<config::PlayerClass, CharacterType> heroes[] = {
      {config::PlayerClass::Dwarf, CharacterType::Dwarf}, {config::PlayerClass::Drow, CharacterType::Drow}};
  const int fightsEach = std::max(1, fights / static_cast<int>(levels.size() * std::size(heroes)));
  std::map<std::pair<CharacterType, CharacterType>, Tally> pairs;
  GameDriver game({.offscreen = true, .seed = 1, .start = {.arena = 1}});
  for (const int level : levels) {
    for (const auto& [hero, type] : heroes) {
      game.Restart({.arena = 1, .hero = hero, .level = level});
      game.EnterLocation();
      for (int i = 0; i < fightsEach; ++i) {
        const auto other = i % 2 ? CharacterType::Drow : CharacterType::Dwarf;
        const int seed = 1000 * level + i;
        pairs[{type, other}] += Fight(game, {type, other, level, stars}, seed);
      }
    }
  }

  Tally all;
  std::string report;
  for (const auto& [pair, tally] : pairs) {
    all += tally;
    report += fmt::format("  {} against {} {:3.0f} % {:4.1f} s", engine::NameOf(pair.first),
                          engine::NameOf(pair.second), tally.WonPercent(), tally.AverageSeconds());
  }
  report = fmt::format("{:>2} stars, level {:>2} to {:>2}: {:3.0f} % {:4.1f} s{}", stars, levels.front(), levels.back(),
                       all.WonPercent(), all.AverageSeconds(), report);
  const bool isFair = all.WonPercent() >= 60 && all.WonPercent() <= 80,
             isLongEnough = all.AverageSeconds() >= 13 && all.AverageSeconds() <= 20;
  if (stars == 20 && !(isFair && isLongEnough)) throw std::runtime_error(report);
  return report;
}

}  // namespace runs

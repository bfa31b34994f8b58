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
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

namespace runs {

using online::CharacterType;

namespace {

struct Tally {
  int fights = 0, won = 0;
  double seconds = 0;

  double Won() const { return 100.0 * won / std::max(1, fights); }
  double Seconds() const { return seconds / std::max(1, fights); }
  void operator+=(const Tally& other) {
    fights += other.fights;
    won += other.won;
    seconds += other.seconds;
  }
};

Tally Fight(PlayedGame& game, const server::Challenger& challenger, CharacterType type, int seed) {
  constexpr double longest = 60;
  const auto opponent = std::make_shared<online::ArenaBotDto>(
      server::MakeOpponent(app::App::Service<config::StuffTables>(), challenger, type, seed));
  app::App::Game().CustomLocation = std::make_shared<config::ArenaLocation>(opponent, opponent->Name, challenger.Level);
  app::App::FSM().Event(app::events::LoadLocation);
  game.EnterLocation();
  ScriptedPlayer player;
  const double began = engine::Time::Now();
  while (PlayedGame::State() == app::states::Game) {
    player.Play();
    game.Frame();
    if (engine::Time::Now() - began > longest) throw std::runtime_error("the fight does not end");
  }
  return {1, PlayedGame::State() == app::states::ArenaVictory, engine::Time::Now() - began};
}

}  // namespace

std::string PlayArena(const std::vector<int>& levels, int stars, int fights) {
  constexpr std::pair<config::PlayerClass, CharacterType> heroes[] = {
      {config::PlayerClass::Dwarf, CharacterType::Dwarf}, {config::PlayerClass::Drow, CharacterType::Drow}};
  const int each = std::max(1, fights / static_cast<int>(levels.size() * std::size(heroes)));
  std::map<std::pair<CharacterType, CharacterType>, Tally> pairs;
  PlayedGame game({.offscreen = true, .seed = 1, .start = {.arena = 1}});
  for (const int level : levels) {
    for (const auto& [hero, type] : heroes) {
      game.StartAgain({.arena = 1, .hero = hero, .level = level});
      game.EnterLocation();
      for (int i = 0; i < each; ++i) {
        const auto other = i % 2 ? CharacterType::Drow : CharacterType::Dwarf;
        pairs[{type, other}] += Fight(game, {type, level, stars}, other, 1000 * level + i);
      }
    }
  }

  Tally all;
  std::string told;
  for (const auto& [pair, tally] : pairs) {
    all += tally;
    told += fmt::format("  {} against {} {:3.0f} % {:4.1f} s", engine::NameOf(pair.first), engine::NameOf(pair.second),
                        tally.Won(), tally.Seconds());
  }
  told = fmt::format("{:>2} stars, level {:>2} to {:>2}: {:3.0f} % {:4.1f} s{}", stars, levels.front(), levels.back(),
                     all.Won(), all.Seconds(), told);
  const bool isFair = all.Won() >= 60 && all.Won() <= 80, isLongEnough = all.Seconds() >= 13 && all.Seconds() <= 20;
  if (stars == 20 && !(isFair && isLongEnough)) throw std::runtime_error(told);
  return told;
}

}  // namespace runs

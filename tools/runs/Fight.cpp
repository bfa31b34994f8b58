#include "tools/runs/Fight.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

namespace runs {

namespace {
constexpr double longest = 15 * 60;
}

Fought Fight(int seed, const app::StartOptions& start, const Listener& listener) {
  PlayedGame game({.offscreen = true, .seed = seed, .sound = listener.file, .start = start});
  game.EnterLocation();
  engine::Audio& audio = *engine::Audio::Current();
  if (listener.onPlayed)
    audio.OnPlayed = [&](const std::string& sound) { listener.onPlayed(engine::Time::RealNow(), sound); };
  const double began = engine::Time::Now();
  const world::Room* room = nullptr;
  ScriptedPlayer player;
  Fought fought;
  int ends = 0;
  const auto watching = app::App::FSM().OnStateChanged.Connect(
      [&](const std::string&, const std::string& to, const std::any&) { ends += to != "GameState"; });
  while (app::App::FSM().StateName() == "GameState") {
    player.Play();
    game.Frame();
    fought.seconds = engine::Time::Now() - began;
    if (fought.seconds > longest) throw std::runtime_error("the run does not end");
    const creatures::Player& hero = *app::App::Game().Player();
    if (hero.CurrentRoom() != room) ++fought.rooms;
    room = hero.CurrentRoom();
    fought.lowestLife = std::min(fought.lowestLife, hero.Parameters().CurrentLife() / hero.Parameters().MaximumLife());
  }
  fought.end = app::App::FSM().StateName();
  for (int i = 0; i < 5 * 60; ++i) game.Frame();
  if (!listener.file.empty()) audio.SaveRecording(listener.file);
  if (ends != 1) throw std::runtime_error(fmt::format("the run ended {} times, first in {}", ends, fought.end));
  return fought;
}

}  // namespace runs

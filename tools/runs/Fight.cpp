#include "tools/runs/Fight.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/world/rooms/Room.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

namespace runs {

namespace {

constexpr double longest = 15 * 60, longestRest = 60;

// Records what happens to the hero, and checks that they make progress.
class Diary : public engine::Listener {
 public:
  Diary() {
    Listen(app::App::Game().OnKill, [this] { GetsOn(); });
    Listen(app::App::Game().OnBossHurt, [this](creatures::BaseMonster&) { GetsOn(); });
  }

  void Look(creatures::Player& hero) {
    if (hero.CurrentRoom() != room) Enter(*hero.CurrentRoom());
    const int left = ThingsLeft();
    fought.used += std::max(0, things - left);
    things = left;
    fought.lowestLife = std::min(fought.lowestLife, hero.Parameters().CurrentLife() / hero.Parameters().MaximumLife());
    if (engine::Time::Now() - lastDeed > longestRest) Fail("stands still", hero);
    if (Seconds() > longest) Fail("has not finished", hero);
  }

  double Seconds() const { return engine::Time::Now() - began; }
  Fought fought;

 private:
  void GetsOn() { lastDeed = engine::Time::Now(); }

  void Enter(world::Room& next) {
    GetsOn();
    ++fought.rooms;
    if (room && room->SharedFile() == next.SharedFile()) ++fought.repeats;
    if (next.Type() != world::RoomTypes::Bonus) fought.missed += things;  // the hero returns from bonus rooms
    room = &next;
    things = ThingsLeft();
  }

  int ThingsLeft() const {
    return static_cast<int>(std::ranges::count_if(room->InteractiveItems(), &world::InteractiveRoomItem::IsAvailable));
  }

  [[noreturn]] void Fail(const char* what, creatures::Player& hero) const {
    const engine::Vector2 place = hero.LocalPosition();
    std::string others;
    for (creatures::BaseMonster* monster : room->Monsters()) {
      const engine::Vector2 at = monster->LocalPosition();
      if (monster->IsAlive()) others += fmt::format(", {} at {:.1f} {:.1f}", monster->Id(), at.x, at.y);
    }
    throw std::runtime_error(fmt::format("the hero {} after {:.0f} s in {} at {:.1f} {:.1f}, in {}{}", what, Seconds(),
                                         room->Owner().Name(), place.x, place.y, hero.StateName(), others));
  }

  const double began = engine::Time::Now();
  double lastDeed = began;
  const world::Room* room = nullptr;
  int things = 0;
};

}  // namespace

Fought Fight(int seed, const app::StartOptions& start, const Listener& listener) {
  PlayedGame game({.offscreen = true, .seed = seed, .sound = listener.file, .start = start});
  game.EnterLocation();
  engine::Audio& audio = *engine::Audio::Current();
  if (listener.onPlayed)
    audio.OnPlayed = [&](const std::string& sound) { listener.onPlayed(engine::Time::RealNow(), sound); };
  ScriptedPlayer player;
  Diary diary;
  int ends = 0;
  app::Fight& fight = app::App::Game().Fight;
  const auto winning = fight.OnEnded.Connect([&](const config::DungeonLocation&, app::FightEnd) { ++ends; });
  const auto losing = fight.OnHeroFallen.Connect([&] { ++ends; });
  while (app::App::FSM().StateName() == "GameState") {
    player.Play();
    game.Frame();
    diary.Look(*app::App::Game().Player());
  }
  Fought fought = diary.fought;
  fought.seconds = diary.Seconds();
  fought.end = app::App::FSM().StateName();
  game.Play(5);
  if (!listener.file.empty()) audio.SaveRecording(listener.file);
  if (ends != 1) throw std::runtime_error(fmt::format("the run ended {} times, first in {}", ends, fought.end));
  return fought;
}

}  // namespace runs

/*
 * Plays a single run with a bot and measures it. Fight steps the bot, the game, the attack log and
 * ProgressWatch once per frame until the game leaves its fighting state. ProgressWatch hears of
 * kills and hits through events, finds out about rooms and items by comparing each frame with the
 * one before, and throws when the hero is stuck. The result is put together only after the loop.
 */
#include "tools/runs/Fight.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/StateMachine.h"
#include "game/world/rooms/Room.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"
#include "tools/runs/AttackLog.h"

namespace runs {

namespace {

constexpr double timeout = 15 * 60, idleTimeout = 60;

// Records what happens to the hero, and checks that they make progress.
class ProgressWatch : public engine::Listener {
 public:
  ProgressWatch() {
    Listen(app::App::Game().onKillRewarded, [this] { NoteProgress(); });
    Listen(app::App::Game().onHit, [this](const combat::ITargetable& target, const combat::Hit& hit) {
      // Neither a hit on the hero nor one without damage counts, or a hero who is merely being
      // beaten would seem to make progress.
      const bool hurtsMonster = hit.damage > 0 && !dynamic_cast<const creatures::HeroBody*>(&target);
      if (hurtsMonster) NoteProgress();
    });
  }

  void Check(creatures::HeroBody& hero) {
    if (hero.CurrentRoom() != room) Enter(*hero.CurrentRoom());
    const int left = ItemsLeft();
    // Items can also become available, which must not lower the count: going from 3 to 2 adds one
    // used item, going from 2 to 4 adds none.
    result.used += std::max(0, items - left);
    items = left;
    result.lowestLife = std::min(result.lowestLife, hero.Stats().CurrentLife() / hero.Stats().MaximumLife());
    if (engine::Time::Now() - lastProgress > idleTimeout) Fail("stands still", hero);
    if (Seconds() > timeout) Fail("has not finished", hero);
  }

  double Seconds() const { return engine::Time::Now() - start; }
  FightResult result;

 private:
  void NoteProgress() { lastProgress = engine::Time::Now(); }

  void Enter(world::Room& next) {
    NoteProgress();
    ++result.rooms;
    if (room && room->SharedFile() == next.SharedFile()) ++result.repeats;
    // At this point items still holds the last count of the room being left, so this must come
    // before the recount below. For the first room it is 0.
    if (next.Type() != world::RoomTypes::Bonus) result.missed += items;  // the hero returns from bonus rooms
    room = &next;
    items = ItemsLeft();
  }

  // Needs a room, which Check sets through Enter before it counts for the first time.
  int ItemsLeft() const {
    return static_cast<int>(std::ranges::count_if(room->InteractiveItems(), &world::InteractiveRoomItem::IsAvailable));
  }

  [[noreturn]] void Fail(const char* fault, creatures::HeroBody& hero) const {
    const engine::Vector2 position = hero.LocalPosition();
    std::string monsters;
    for (creatures::BaseMonster* monster : creatures::MonstersIn(*room).All()) {
      const engine::Vector2 monsterPosition = monster->LocalPosition();
      if (monster->IsAlive())
        monsters += fmt::format(", {} at {:.1f} {:.1f}", monster->Id(), monsterPosition.x, monsterPosition.y);
    }
    throw std::runtime_error(fmt::format("the hero {} after {:.0f} s in {} at {:.1f} {:.1f}, in {}{}", fault, Seconds(),
                                         room->Owner().Name(), position.x, position.y, hero.StateName(), monsters));
  }

  // Taken when the watch is built, which Fight does after EnterLocation, so entering the location
  // doesn't count towards the time.
  const double start = engine::Time::Now();
  double lastProgress = start;
  const world::Room* room = nullptr;
  int items = 0;
};

}  // namespace

FightResult Fight(int seed, const app::StartOptions& start, const SoundRecorder& recorder) {
  GameDriver game({.offscreen = true, .seed = seed, .sound = recorder.file, .start = start});
  game.EnterLocation();
  engine::Audio& audio = *engine::Audio::Current();
  if (recorder.onPlayed)
    audio.onPlayed = [&](const std::string& sound) { recorder.onPlayed(engine::Time::RealNow(), sound); };
  FightingBot bot;
  ProgressWatch progress;
  AttackLog attacks;
  int ends = 0;
  app::Fight& fight = app::App::Game().fight;
  const auto winning = fight.onEnded.Connect([&](app::FightEnd) { ++ends; });
  const auto losing = fight.onHeroDied.Connect([&] { ++ends; });
  while (app::App::FSM().StateName() == "GameState") {
    bot.Update();
    game.Frame();
    attacks.Update();
    progress.Check(app::Session<creatures::HeroBody>());
  }
  // Copied before the game plays on below, so the extra time is not part of the result.
  FightResult result = progress.result;
  result.seconds = progress.Seconds();
  result.end = app::App::FSM().StateName();
  result.attacks = attacks.Table();
  // Playing on gives a second, mistaken end the chance to be counted, and lets the recording
  // include what is heard after the fight.
  game.Play(5);
  if (!recorder.file.empty()) audio.SaveRecording(recorder.file);
  if (ends != 1) throw std::runtime_error(fmt::format("the run ended {} times, first in {}", ends, result.end));
  return result;
}

}  // namespace runs

#include <fmt/format.h>

#include <algorithm>
#include <thread>

#include "engine/ui/Label.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "tests/journeys/support/Journey.h"

namespace {

template <class T>
void Combine(size_t& hash, const T& value) {
  hash = hash * 31 + std::hash<T>()(value);
}

// Where everything is, and what it says.
size_t HashOfWorld() {
  size_t hash = 0;
  const auto add = [&hash](const engine::Object& object) {
    if (!object.Active()) return;
    const engine::Vector3 position = object.Position();
    for (const float coordinate : {position.x, position.y, position.z}) Combine(hash, coordinate);
    if (const auto* label = object.Get<engine::Label>()) Combine(hash, label->Text());
  };
  for (const auto& scene : engine::World::Current().Scenes())
    for (const auto& root : scene->Roots()) root->Walk(add);
  return hash;
}

// Fights in the dungeon and in the arena, on a computer that is now and then busy with something else.
std::vector<std::string> RecordFrames(std::chrono::milliseconds interruption) {
  GameDriver game({.offscreen = true, .seed = 1});
  std::vector<std::string> frames;
  game.onFrame = [&] {
    frames.push_back(fmt::format("frame {}, {}: {:x}", frames.size(), GameDriver::State(), HashOfWorld()));
    if (frames.size() % 50 == 0) std::this_thread::sleep_for(interruption);
  };
  game.LevelUpTo(20);
  game.EnterLocation();
  game.Play(20);
  app::App::FSM().Event(app::Event::ShowHall);
  app::App::FSM().Event(app::Event::ShowArena);
  game.WaitFor("ArenaScreen/Content/Standing/Fight");
  game.Play(1);  // an earlier click could be the second of a double click
  game.Tap("ArenaScreen/Content/Standing/Fight");
  game.WaitForState("GameState");
  game.Play(10);
  return frames;
}

}  // namespace

TEST(SameSeed, SameSeedGivesTheSameGame) {
  const auto idle = RecordFrames({}), busy = RecordFrames(std::chrono::milliseconds(20));
  const auto [first, second] = std::ranges::mismatch(idle, busy);
  if (first != idle.end() && second != busy.end()) {
    EXPECT_EQ(*first, *second);
  }
  EXPECT_EQ(idle.size(), busy.size());
}

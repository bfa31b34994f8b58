// What a dungeon costs in the real game while the hero walks through it, and while he fights 30 monsters: the frame's
// own work, and having it drawn. The driver draws on threads of its own: what counts is how long the calling thread is
// held up. And whether the game keeps anything of the rooms that he has left.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/render/Drawn.h"
#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/level/LevelMonsters.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/pools/MonstersLocalPool.h"
#include "tests/support/PlayedGame.h"

namespace {

using config::LevelClass;

struct Dungeon {
  explicit Dungeon(const app::StartOptions& start) : game({.offscreen = true, .seed = 1, .start = start}) {
    game.EnterLocation();
  }

  PlayedGame game;
};

// The hero is led along the way without a rest.
class Walk : public Dungeon {
 public:
  explicit Walk(LevelClass kind) : Dungeon({.floor = kind}) {
    counting = app::App::Game().Player()->RoomChanged.Connect([this](world::Room*, world::Room*) { ++rooms; });
    engine::Input::AddKey(engine::Key::W, true);
  }
  ~Walk() { engine::Input::AddKey(engine::Key::W, false); }

  void PassRooms(int count) {
    for (const int end = rooms + count; rooms < end;) game.Frame();
  }

 private:
  engine::Connection counting;
  int rooms = 0;
};

// Nobody in it can be hurt, so that it goes on.
class Fight : public Dungeon {
 public:
  Fight() : Dungeon({.dungeon = 1}) {
    using enum config::MonsterType;
    constexpr config::MonsterType pack[] = {Melee, Zerg, Heavy, Range, Zerg, Melee};
    app::Game& session = app::App::Game();
    hero.Parameters().Invulnerable = true;
    world::LevelMonsters monsters({session, app::App::Service<assets::ResourceManager>(),
                                   app::App::Service<config::StuffStorage>(), app::App::Service<app::Gates>(),
                                   app::App::Service<presentation::SoundHandler>(),
                                   *engine::World::Current().All<world::LocationLocalPool>().front(),
                                   engine::World::Current().All<world::MonstersLocalPool>().front()});
    engine::Random random(1);
    for (int i = 0; i < 30; ++i) {
      const engine::Vector2 place = hero.LocalPosition() + foundation::AngleToDir(12.0f * static_cast<float>(i)) * 2.5f;
      auto& monster = monsters.Spawn(pack[i % std::size(pack)], *hero.CurrentRoom(), place, random);
      monster.Parameters().Invulnerable = true;
    }
    for (int i = 0; i < 300; ++i) game.Frame();
  }

 private:
  creatures::Player& hero = *app::App::Game().Player();
};

template <class Work>
double MillisecondsOf(Work work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void Report(benchmark::State& state, const std::string& what, std::vector<double> times) {
  std::ranges::sort(times);
  state.counters[what] = times[times.size() / 2];
  state.counters[what + ", mean"] = std::reduce(times.begin(), times.end()) / static_cast<double>(times.size());
  state.counters[what + ", 99th of 100"] = times[times.size() * 99 / 100];
}

template <class Scene>
void Measure(benchmark::State& state, Scene make) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("mesa_glthread", "true", true);
  const engine::Window window("Floor");
  engine::Renderer renderer;
  engine::Target target(1280, 720);
  engine::DrawList list;
  const auto dungeon = make();

  std::vector<double> drawing, frames;
  int calls = 0;
  size_t triangles = 0;
  for (auto _ : state) {
    for (int i = 0; i < 30; ++i) frames.push_back(MillisecondsOf([&] { dungeon->game.Frame(); }));
    renderer.ResetCost();
    drawing.push_back(MillisecondsOf([&] {
      engine::ShowScenes(list);
      renderer.Draw(list, target);
    }));
    calls = std::max(calls, renderer.Spent().calls);
    triangles = std::max(triangles, renderer.Spent().triangles);
    target.Read();  // the driver catches up
  }
  Report(state, "ms a frame, undrawn", frames);
  Report(state, "ms to draw", drawing);
  state.counters["draw calls"] = calls;
  state.counters["triangles"] = static_cast<double>(triangles);
}

void Draw(benchmark::State& state, LevelClass kind) {
  Measure(state, [kind] {
    auto walk = std::make_unique<Walk>(kind);
    walk->PassRooms(2);
    return walk;
  });
}
#define FLOOR(kind) BENCHMARK_CAPTURE(Draw, kind, LevelClass::kind)->Iterations(60)->Unit(benchmark::kMillisecond)
FLOOR(Mineshaft);
FLOOR(Catacomb);
FLOOR(Sewers);
FLOOR(IceCave);

void FightThirty(benchmark::State& state) {
  Measure(state, [] { return std::make_unique<Fight>(); });
}
BENCHMARK(FightThirty)->Iterations(60)->Unit(benchmark::kMillisecond);

double KilobytesInUse() {
  const struct mallinfo2 memory = mallinfo2();
  return static_cast<double>(memory.uordblks + memory.hblkhd) / 1024;
}

void Remember(benchmark::State& state) {
  Walk walk(LevelClass::Mineshaft);
  walk.PassRooms(2000);  // the pools hold as many copies as are ever needed at a time
  for (auto _ : state) {
    const double before = KilobytesInUse();
    walk.PassRooms(200);
    state.counters["KB kept"] = KilobytesInUse() - before;
  }
}
BENCHMARK(Remember)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace

BENCHMARK_MAIN();

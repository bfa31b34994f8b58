// What a dungeon floor costs while the hero walks through it, in the real game: the frame's own work, and having it
// drawn. The driver draws on threads of its own: what counts is how long the calling thread is held up. And whether
// the game keeps anything of the rooms that he has left.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <cstdlib>

#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/render/Drawn.h"
#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "game/Program.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/Player.h"
#include "tests/support/TempFolder.h"

namespace {

using config::LevelClass;

// The hero is led along the way without a rest.
class Walk {
 public:
  explicit Walk(LevelClass kind)
      : start{.floor = kind}, game({.offscreen = true, .seed = 1, .data = folder.path, .start = start}) {
    while (!app::App::HasGame() || !app::App::Game().IsInLocation) {
      if (engine::Application::IsQuitting()) throw std::runtime_error(engine::Application::Failure());
      game.Frame();
    }
    counting = app::App::Game().Player()->RoomChanged.Connect([this](world::Room*, world::Room*) { ++rooms; });
    engine::Input::AddKey(engine::Key::W, true);
  }
  ~Walk() { engine::Input::AddKey(engine::Key::W, false); }

  void Frame() { game.Frame(); }
  void PassRooms(int count) {
    for (const int end = rooms + count; rooms < end;) game.Frame();
  }

 private:
  TempFolder folder;
  app::StartOptions start;
  Program game;
  engine::Connection counting;
  int rooms = 0;
};

template <class Work>
double MillisecondsOf(Work work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double MedianOf(std::vector<double> values) {
  std::ranges::nth_element(values, values.begin() + static_cast<long>(values.size() / 2));
  return values[values.size() / 2];
}

void Draw(benchmark::State& state, LevelClass kind) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("mesa_glthread", "true", true);
  const engine::Window window("Floor");
  engine::Renderer renderer;
  engine::Target target(1280, 720);
  engine::DrawList list;
  Walk walk(kind);
  walk.PassRooms(2);

  std::vector<double> drawing, frames;
  int calls = 0;
  size_t triangles = 0;
  for (auto _ : state) {
    for (int i = 0; i < 30; ++i) frames.push_back(MillisecondsOf([&] { walk.Frame(); }));
    renderer.ResetCost();
    drawing.push_back(MillisecondsOf([&] {
      engine::ShowScenes(list);
      renderer.Draw(list, target);
    }));
    calls = std::max(calls, renderer.Spent().calls);
    triangles = std::max(triangles, renderer.Spent().triangles);
    target.Read();  // the driver catches up
  }
  state.counters["ms a frame, undrawn"] = MedianOf(frames);
  state.counters["ms to draw"] = MedianOf(drawing);
  state.counters["draw calls"] = calls;
  state.counters["triangles"] = static_cast<double>(triangles);
}
#define FLOOR(kind) BENCHMARK_CAPTURE(Draw, kind, LevelClass::kind)->Iterations(60)->Unit(benchmark::kMillisecond)
FLOOR(Mineshaft);
FLOOR(Catacomb);
FLOOR(Sewers);
FLOOR(IceCave);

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

// What every frame of the game rests on.
#include <benchmark/benchmark.h>

#include "engine/scene/World.h"

namespace {

using engine::Component;

constexpr double frameTime = 1.0 / 60;

struct Idle : Component {};

struct Turning : Component {
  int turns = 0;
  void OnUpdate() override { ++turns; }
};

struct Waiting : Component {
  engine::Routine Wait() {
    while (true) co_await engine::NextFrame();
  }
};

void Frame(benchmark::State& state) {
  engine::World world(true);
  for (int i = 0; i < 10'000; ++i) {
    engine::Object& object = world.Main().AddObject("object");
    if (i % 5 == 0)
      object.Add<Turning>();
    else
      object.Add<Idle>();
  }
  for (auto _ : state) world.Frame(frameTime);
}
BENCHMARK(Frame)->Name("frame of 10,000 objects, 2,000 with OnUpdate")->Unit(benchmark::kMicrosecond);

void Raise(benchmark::State& state) {
  engine::Event<int> event;
  int sum = 0;
  std::vector<engine::Connection> connections;
  for (int i = 0; i < 10; ++i) connections.push_back(event.Connect([&](int value) { sum += value; }));
  for (auto _ : state) event.Raise(1);
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(Raise)->Name("event raised to 10 listeners");

void Routines(benchmark::State& state) {
  engine::World world(true);
  auto& host = world.Main().AddObject("host").Add<Waiting>();
  for (int i = 0; i < 1'000; ++i) host.Wait();
  for (auto _ : state) world.Frame(frameTime);
}
BENCHMARK(Routines)->Name("1,000 routines resumed")->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();

// The basics of every frame: updates, events and routines.
#include "bench/Limits.h"
#include "engine/scene/Routine.h"
#include "tests/support/TestWorld.h"

namespace {

using engine::Component;

// Has no OnUpdate. Four of every five objects get this component, so 8,000 of the 10,000 in
// FrameOfManyObjects should add next to nothing to a frame.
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

double FrameOfManyObjects() {
  TestWorld world;
  for (int i = 0; i < 10'000; ++i) {
    engine::Object& object = world.Main().AddObject("object");
    if (i % 5 == 0)
      object.Add<Turning>();
    else
      object.Add<Idle>();
  }
  return MedianOf(1000, [&] { world.Frames(); });
}

double ThousandEvents() {
  engine::Event<int> event;
  int sum = 0;
  std::vector<engine::Connection> connections;
  for (int i = 0; i < 10; ++i) connections.push_back(event.Connect([&](int value) { sum += value; }));
  // One timed run is 1,000 raises to 10 listeners, so 10,000 calls of the lambda above.
  return MedianOf(1000, [&] {
    for (int i = 0; i < 1000; ++i) event.Raise(1);
  });
}

double ThousandRoutines() {
  TestWorld world;
  auto& host = world.Main().AddObject("host").Add<Waiting>();
  // Each call starts a routine of its own on the same component. Their loop never ends, so all
  // 1,000 are still there to be resumed in the last frame.
  for (int i = 0; i < 1'000; ++i) host.Wait();
  return MedianOf(1000, [&] { world.Frames(); });
}

}  // namespace

int main() {
  Limits limits;
  limits.AtMost("a frame of 10,000 objects, 2,000 with OnUpdate", FrameOfManyObjects(), 0.02, "ms");
  limits.AtMost("1,000 events raised to 10 listeners", ThousandEvents(), 0.05, "ms");
  limits.AtMost("1,000 routines resumed", ThousandRoutines(), 0.03, "ms");
  return limits.ExitCode();
}

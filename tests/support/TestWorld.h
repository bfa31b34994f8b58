#pragma once
#include "engine/scene/World.h"

// A world with a fixed time step of 1/60 s.
struct TestWorld : engine::World {
  static constexpr bool steppedClock = true;
  TestWorld() : World(steppedClock) {}
  void Frames(int count = 1) {
    for (int i = 0; i < count; ++i) Frame(1.0 / 60);
  }
  void Seconds(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }
  engine::Object& Add(std::string name = "Object") { return Main().AddObject(std::move(name)); }
};

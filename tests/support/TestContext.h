#pragma once
#include "game/model/Context.h"

// Everything a hero needs without a running game: a clock that stands still and a random number generator.
struct TestContext : engine::Clock {
  explicit TestContext(const config::Tables& tables) : modelContext{tables, *this, random, analytics} {}
  operator model::Context&() { return modelContext; }
  engine::DateTime Time() const override { return now; }

  engine::DateTime now{2026, 5, 1, 12};
  engine::Random random{1};
  online::Analytics analytics;
  model::Context modelContext;
};

#pragma once
#include "game/model/Context.h"

// What a hero needs when there is no game: a clock that stands still, and a random generator.
struct Surroundings : engine::Clock {
  explicit Surroundings(const config::StuffTables& stuff) : context{stuff, *this, random, analytics} {}
  operator model::Context&() { return context; }
  engine::DateTime Time() const override { return now; }

  engine::DateTime now{2026, 5, 1, 12};
  engine::Random random{1};
  online::Analytics analytics;
  model::Context context;
};

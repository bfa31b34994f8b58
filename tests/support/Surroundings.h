#pragma once
#include "game/model/Context.h"

// What a hero needs around him when there is no game: a day that stands still, and his own chance.
struct Surroundings : engine::Clock {
  explicit Surroundings(const config::StuffTables& stuff) : context{stuff, *this, random, analytics} {}
  operator model::Context&() { return context; }
  engine::DateTime Time() const override { return now; }

  engine::DateTime now{2026, 5, 1, 12};
  engine::Random random{1};
  online::Analytics analytics;
  model::Context context;
};

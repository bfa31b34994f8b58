#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "game/config/StuffTables.h"
#include "game/online/Analytics.h"

namespace model {

// What heroes and their things need of the world around them. `Data` makes the game's.
struct Context {
  const config::StuffTables& stuff;
  const engine::Clock& clock;
  engine::Random& random;
  const online::Analytics& analytics;

  // Midnights (UTC) since then, for all that comes again each day. Below 0 where the clock was set back.
  int DaysSince(engine::DateTime moment) const { return engine::WholeDays(clock.Time().Date() - moment.Date()); }
  int Today() const { return DaysSince({}); }  // a number that each day has for itself
  engine::TimeSpan LeftOfDay() const {         // until the next of them
    return clock.Time().Date() + std::chrono::days(1) - clock.Time();
  }
  void Changed();                       // something that is saved
  void Lose(const std::string& thing);  // of a save that is read

  bool isChanged = false;
  bool hasLost = false;

  engine::Event<> OnChanged{};  // told within the change: look at its end
};

}  // namespace model

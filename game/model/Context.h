#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "game/online/Analytics.h"

namespace config {
struct Tables;
}

namespace model {

// The services that heroes and items depend on. `SavedGame` owns the one for the game.
struct Context {
  const config::Tables& tables;
  const engine::Clock& clock;
  engine::Random& random;
  const online::Analytics& analytics;

  // Number of midnights (UTC) since this time, for everything that resets daily. Negative if the clock was set back.
  int DaysSince(engine::DateTime time) const { return engine::WholeDays(clock.Time().Date() - time.Date()); }
  int Today() const { return DaysSince({}); }   // unique number for the current day
  engine::TimeSpan TimeUntilMidnight() const {  // time until the next midnight
    return clock.Time().Date() + std::chrono::days(1) - clock.Time();
  }
  void MarkChanged();                                     // call for every change to saved data
  void ReportUnreadable(const std::string& description);  // reports saved data that can't be read

  bool isChanged = false;          // since the last save
  bool hasUnreadableData = false;  // if true, a copy of the save is kept

  engine::Event<> onChanged{};  // raised in the middle of a change; read the result later
};

}  // namespace model

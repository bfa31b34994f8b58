#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "game/analytics/PlayTime.h"
#include "game/analytics/Report.h"

namespace model {
class SavedGame;
}
namespace services {
class EventTracker;
}

namespace account {
class SaveSync;
}

namespace analytics {

// Counts how often an error occurs in a row, that is with less than a second in between. After a longer pause, it
// starts again at 1.
class ErrorCounter {
 public:
  int Count(const std::string& error, double now);

 private:
  struct RecentError {
    std::string error;
    double last = 0;
    int count = 0;
  };
  std::vector<RecentError> recentErrors;
};

// Sends analytics to the configured receiver: what players do, when they play, and errors, each in a separate topic.
// Without a receiver, this class isn't created and nothing is collected.
//
// 1. The game raises an event, which arrives here in `HandleEvent`, `HandleResource` or `HandleError`.
// 2. The event becomes a report for one of the topics. Some events are reported in two topics, others in none.
// 3. `Store` passes the report to the tracker, which keeps it on the device.
// 4. `Flush` sends everything that the tracker has kept, but not before the player has accepted the privacy policy.
class Reports : public engine::Listener {
 public:
  Reports(services::EventTracker& tracker, model::SavedGame& savedGame, const engine::Clock& clock,
          const account::SaveSync& saveSync, std::function<bool()> maySend);

  void Finish();  // call this before the game restarts; reports what is left, and sends everything

 private:
  void Flush();
  void HandleEvent(std::string_view name, const online::Details& details);
  void HandleResource(std::string_view kind, int amount, const online::Reason& reason, const online::Details& item);
  void HandleError(const std::string& error);
  void HandleSession(std::string_view event);
  void ReportLoot();
  void ReportEvent(const AnalyticsEvent& event);
  void UpdatePlayer();  // takes id and country from the game server's profile
  void AddTimes(Report& report);
  void Store(std::string_view topic, Report report);

  services::EventTracker& tracker;
  model::SavedGame& savedGame;
  const engine::Clock& clock;
  const account::SaveSync& saveSync;
  const std::function<bool()> maySend;
  PlayTime playTime;
  std::string playerId, country;
  std::string tutorialStep;  // current one
  int eventCounter;
  std::map<std::string, int> looted;  // gold and experience that haven't been reported yet
  double lastLootReport = 0;
  ErrorCounter errors;
};

}  // namespace analytics

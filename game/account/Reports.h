#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/account/Report.h"

namespace engine {
struct LogEntry;
}
namespace model {
class Data;
}
namespace online {
class TimeManager;
}
namespace services {
class EventTracker;
}

namespace account {

class ProfileManager;

// Counts repeated errors. An error is a repetition if it last occurred less than a second ago.
class ErrorCounter {
 public:
  int Count(const std::string& error, double now);  // how often it has occurred so far

 private:
  struct RecentError {
    std::string error;
    double last = 0;
    int count = 0;
  };
  std::vector<RecentError> recentErrors;
};

// Sends analytics to the configured receiver: what players do, when they play, and errors, each in a separate topic.
// Without a receiver, this class isn't created and nothing is collected. Until a new player has accepted the privacy
// policy, their events only wait on the device.
class Reports : public engine::Listener {
 public:
  Reports(services::EventTracker& tracker, model::Data& data, const online::TimeManager& time,
          const ProfileManager& profile, std::function<bool()> maySend);

 private:
  void Flush();
  void OnEvent(std::string_view name, const online::Details& details);
  void OnResource(std::string_view kind, int amount, const online::Reason& reason, const online::Details& item);
  void OnError(const engine::LogEntry& entry);
  void ReportEvent(const AnalyticsEvent& event);
  void ReportLoot();
  void ReportSession(std::string_view event);
  void UpdatePlayer();  // takes id and country from the game server's profile
  void AddTimes(Report& report);
  void Send(std::string_view topic, Report report);

  services::EventTracker& tracker;
  model::Data& data;
  const online::TimeManager& time;
  const ProfileManager& profile;
  const std::function<bool()> maySend;
  std::string playerId, country;
  std::string tutorialStep;  // current one
  int eventCounter;
  std::map<std::string, int> looted;  // not yet reported
  double lastLooted = 0;
  ErrorCounter errors;
};

}  // namespace account

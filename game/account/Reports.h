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

// Errors that come again and again. Whatever follows the same error within a second is its repetition.
class Repetitions {
 public:
  int Count(const std::string& error, double now);  // how often it has come by now

 private:
  struct Known {
    std::string error;
    double last = 0;
    int count = 0;
  };
  std::vector<Known> known;
};

// Tells whoever has set up a receiver what players do, when they play, and what goes wrong, each in a topic of its own.
// Without a receiver nobody makes it, and nothing is gathered. What a new player does before he has accepted the papers
// waits on his device until then.
class Reports : public engine::Listener {
 public:
  Reports(services::EventTracker& tracker, model::Data& data, const online::TimeManager& time,
          const ProfileManager& profile, std::function<bool()> maySend);

 private:
  void Flush();
  void HearDeed(std::string_view action, const online::Details& details);
  void HearMove(std::string_view kind, int amount, const online::Reason& reason, const online::Details& thing);
  void HearError(const engine::LogEntry& entry);
  void Tell(const Fact& fact);
  void TellLooted();
  void TellSession(std::string_view event);
  void LearnPlayer();  // as the game server knows him by now
  void AddTimes(Report& report);
  void Send(std::string_view topic, Report report);

  services::EventTracker& tracker;
  model::Data& data;
  const online::TimeManager& time;
  const ProfileManager& profile;
  const std::function<bool()> maySend;
  std::string player, country;
  std::string lesson;  // the step that he is at
  int eventCounter;
  std::map<std::string, int> looted;  // since it was told last
  double lastLooted = 0;
  Repetitions errors;
};

}  // namespace account

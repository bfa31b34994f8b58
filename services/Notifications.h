#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

namespace services {

// A system notification that appears while the game is closed.
struct Notification {
  std::string title, text;
  engine::DateTime time;  // local time
  std::string channel;
  std::string largeIcon = "app_icon";
};

// Schedules system notifications. This class only stores the schedule, because the game installs nothing that could
// show it.
class Notifications {
 public:
  void Replace(std::vector<Notification> plan) { planned = std::move(plan); }
  const std::vector<Notification>& Planned() const { return planned; }

 private:
  std::vector<Notification> planned;
};

}  // namespace services

#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

namespace services {

// What the player is shown while the game is closed.
struct Notification {
  std::string title, text;
  engine::DateTime time;  // of the player's clock
  std::string channel;
  std::string largeIcon = "app_icon";
};

// The reminders of the player's system. This one keeps the plan: the game installs nothing that would show it.
class Notifications {
 public:
  void Replace(std::vector<Notification> plan) { planned = std::move(plan); }
  const std::vector<Notification>& Planned() const { return planned; }

 private:
  std::vector<Notification> planned;
};

}  // namespace services

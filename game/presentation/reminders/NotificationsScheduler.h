#pragma once
#include <functional>
#include <vector>

#include "game/config/PlayerClass.h"
#include "game/config/TaskRecords.h"
#include "services/Notifications.h"

namespace presentation {

// All that there may be to remind the player of.
struct ReminderSources {
  std::vector<engine::DateTime> offers;  // when they end
  std::vector<config::DailyNotificationMap> daily;
  std::vector<engine::DayOfWeek> promotions;
  config::PlayerClass lastPlayed = config::PlayerClass::Dwarf;
};

// In the order in which they come. Offers are told of by day, and only one that doesn't crowd the others.
std::vector<services::Notification> PlanNotifications(const ReminderSources& sources, engine::DateTime now);

// Plans at once, for some only look in, and anew every three minutes, for nobody says when he is going to leave.
class NotificationsScheduler {
 public:
  using Look = std::function<ReminderSources()>;
  NotificationsScheduler(services::Notifications& service, Look look) : service(service), look(std::move(look)) {
    Schedule();
  }
  void RescheduleOnCooldown(float delta);
  void Schedule();  // at once: there is something new

 private:
  services::Notifications& service;
  const Look look;
  float sinceLast = 0;
};

}  // namespace presentation

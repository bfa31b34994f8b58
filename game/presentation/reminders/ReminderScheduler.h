#pragma once
#include <functional>
#include <vector>

#include "game/config/PlayerClass.h"
#include "game/config/TaskRecords.h"
#include "services/Notifications.h"

namespace presentation {

// Everything the player may be reminded of.
struct ReminderSources {
  std::vector<engine::DateTime> offers;  // when they end
  std::vector<config::DailyNotificationRow> daily;
  std::vector<engine::DayOfWeek> promotions;
  config::PlayerClass lastPlayed = config::PlayerClass::Dwarf;
};

// Sorted by time. At most one offer is announced, and only in the daytime. If it isn't the one that ends first, it also
// has to keep four hours' distance from the other reminders.
std::vector<services::Notification> PlanNotifications(const ReminderSources& sources, engine::DateTime now);

// Schedules reminders immediately, because some players only look in briefly, and again every three minutes, because
// there is no warning before the player leaves.
class ReminderScheduler {
 public:
  using GetSources = std::function<ReminderSources()>;
  ReminderScheduler(services::Notifications& service, GetSources getSources)
      : service(service), getSources(std::move(getSources)) {
    Schedule();
  }
  void RescheduleOnCooldown(float delta);
  void Schedule();  // immediately; call it when there is something new

 private:
  services::Notifications& service;
  const GetSources getSources;
  float sinceLast = 0;
};

}  // namespace presentation

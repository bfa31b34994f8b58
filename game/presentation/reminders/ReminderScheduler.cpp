/*
 * Plans all local notifications anew and passes them to the service in one list. PlanNotifications
 * adds promotions and daily reminders first, because the times of offers are compared with theirs,
 * then looks for a suitable offer and sorts the result. Schedule runs this with fresh sources and
 * the local time, and RescheduleOnCooldown repeats it while time passes.
 */
#include "game/presentation/reminders/ReminderScheduler.h"

#include <algorithm>
#include <optional>

#include "engine/data/Localisation.h"

namespace presentation {

using config::DailyNotificationDisplayType;
using config::DailyNotificationRow;
using config::PlayerClass;
using engine::DateTime;
using engine::TimeSpan;
using engine::Translate;
using services::Notification;
using namespace std::chrono_literals;

namespace {

constexpr TimeSpan morning = 10h, evening = 22h;
constexpr TimeSpan maxTimeAhead = 48h, minInterval = 240min;

// 10:00 counts as day, but 22:00 already counts as night.
bool IsByDay(DateTime time) {
  return time.TimeOfDay() >= morning && time.TimeOfDay() < evening;
}
// Gives 10:00 on the same day for 8:00, and 10:00 on the next day for 23:00.
DateTime NextMorning(DateTime time) {
  const DateTime today = time.Date() + morning;
  return time < today ? today : today + 24h;
}
// Gives 22:00 on the day before for 8:00, and 22:00 on the same day for 23:00. At exactly 22:00 it
// returns the time itself.
DateTime LastEvening(DateTime time) {
  const DateTime today = time.Date() + evening;
  return time < today ? today - 24h : today;
}

// Ten hours before the offer ends. If that is at night, the next morning or the last evening, but only between 12 hours
// and half an hour before the end. Examples:
//
//   offer ends at    reminder
//   22:00            12:00
//   18:00            10:00, because 8:00 is at night
//   9:00             22:00, because 23:00 is at night, and 10:00 too late
//   10:20            none: 10:00 is too late, and 22:00 too early
std::optional<DateTime> TimeForOffer(DateTime end, DateTime now) {
  const DateTime preferred = end - 10h;
  // An offer that ends in 60 hours would be announced in 50, so it is left out for now. Later
  // planning can include it once it is 58 hours from its end. Times in the past are not rejected
  // here but in PlanNotifications.
  if (preferred - now > maxTimeAhead) return {};
  if (IsByDay(preferred)) return preferred;
  for (const DateTime time : {NextMorning(preferred), LastEvening(preferred)}) {
    // If the offer ends at 9:00, this allows 21:00 to 8:30, so the morning at 10:00 fails and the
    // evening at 22:00 fits.
    const bool isNearEnd = time >= end - 12h && time <= end - 30min;
    // The limit is checked again because the next morning is later than the preferred time and may
    // exceed it.
    if (isNearEnd && time - now <= maxTimeAhead) return time;
  }
  return {};
}

Notification Offer(DateTime time) {
  return {.title = Translate("notifications_local_offer_title"),
          .text = Translate("notifications_local_offer_description"),
          .time = time,
          .channel = "offers_channel"};
}

// Half past eight on that day; next week if this week's has passed.
Notification Promotion(engine::DayOfWeek day, DateTime now) {
  // Adding 7 avoids a negative remainder: if the day's number is 2 below today's, (-2 + 7) % 7
  // gives 5 days ahead.
  const int daysAhead = (static_cast<int>(day) - static_cast<int>(now.DayOfWeek()) + 7) % 7;
  const DateTime time = now.Date() + std::chrono::days(daysAhead) + 8h + 30min;
  return {.title = Translate("uilabel_specialshopequipmentsetinterface_specialoffer_titlelabel"),
          .text = Translate("uilabel_market_action_x2_push"),
          .time = time < now ? time + std::chrono::days(7) : time,
          .channel = "promotion_channel"};
}

// Daily handles the type Any before it calls this, so what remains besides Active selects the
// other character.
PlayerClass Speaker(DailyNotificationDisplayType type, PlayerClass lastPlayed) {
  if (type == DailyNotificationDisplayType::Active) return lastPlayed;
  return lastPlayed == PlayerClass::Dwarf ? PlayerClass::Drow : PlayerClass::Dwarf;
}

Notification Daily(const DailyNotificationRow& entry, PlayerClass lastPlayed, DateTime now) {
  // Counted from the moment of planning, so each new plan moves the reminder. An offset of 1440
  // planned at 15:00 means 15:00 tomorrow.
  Notification reminder{.time = now + std::chrono::minutes(entry.TimeOffset), .channel = "daily_channel"};
  if (entry.DisplayType == DailyNotificationDisplayType::Any) {
    reminder.title = Translate("notifications_local_daily_title");
    reminder.text = Translate(entry.AnyText);
    reminder.largeIcon = entry.AnyIcon;
    return reminder;
  }
  const bool isDwarf = Speaker(entry.DisplayType, lastPlayed) == PlayerClass::Dwarf;
  reminder.title = Translate(isDwarf ? "character_dwarf_male" : "character_drow_female") + ":";
  reminder.text = Translate(isDwarf ? entry.DwarfText : entry.DrowText);
  reminder.largeIcon = isDwarf ? entry.DwarfIcon : entry.DrowIcon;
  return reminder;
}

bool IsNearAnother(DateTime time, const std::vector<Notification>& plan) {
  return std::ranges::any_of(plan, [&](const Notification& other) {
    // One of the differences is negative unless the times are equal, so both are needed to cover
    // earlier and later reminders. 239 minutes apart is near, 240 is not.
    return other.time - time < minInterval && time - other.time < minInterval;
  });
}

}  // namespace

std::vector<Notification> PlanNotifications(const ReminderSources& sources, DateTime now) {
  std::vector<Notification> plan;
  for (const engine::DayOfWeek day : sources.promotions) plan.push_back(Promotion(day, now));
  for (const DailyNotificationRow& entry : sources.daily) plan.push_back(Daily(entry, sources.lastPlayed, now));

  std::vector<DateTime> endTimes = sources.offers;
  std::ranges::sort(endTimes);
  for (size_t i = 0; i < endTimes.size(); ++i) {
    const std::optional<DateTime> time = TimeForOffer(endTimes[i], now);
    // Only the offer that ends first may come close to other reminders. If it has no suitable
    // time, the next ones are tried, but still have to keep their distance.
    if (!time || *time < now || (i > 0 && IsNearAnother(*time, plan))) continue;
    plan.push_back(Offer(*time));
    break;
  }
  // Reminders at the same time stay in the order in which they were added: promotions, daily ones,
  // then the offer.
  std::ranges::stable_sort(plan, {}, &Notification::time);
  return plan;
}

void ReminderScheduler::RescheduleOnCooldown(float delta) {
  constexpr float period = 180;
  sinceLast += delta;
  if (sinceLast > period) Schedule();
}

void ReminderScheduler::Schedule() {
  // Reset here, so that a direct call also postpones the next periodic one.
  sinceLast = 0;
  service.Replace(PlanNotifications(getSources(), DateTime::LocalNow()));
}

}  // namespace presentation

#include "game/presentation/reminders/ReminderScheduler.h"

#include <gmock/gmock.h>

using engine::DateTime;
using presentation::PlanNotifications;
using presentation::ReminderSources;

namespace {

const DateTime noon(2026, 5, 6, 12);  // a Wednesday

std::string PlannedTimes(const ReminderSources& sources) {
  std::string plan;
  for (const auto& reminder : PlanNotifications(sources, noon)) plan += reminder.time.Format("d HH:mm") + "; ";
  return plan;
}

config::DailyNotificationRow After(int minutes) {
  return {.DisplayType = config::DailyNotificationDisplayType::Any, .TimeOffset = minutes, .AnyText = "notify_day1"};
}

}  // namespace

// If possible, the reminder comes ten hours before the offer ends, but always between 10:00 and 22:00.
TEST(ReminderSchedulerTest, OfferReminderComesInTheDaytimeBeforeItEnds) {
  const std::pair<DateTime, const char*> cases[] = {
      {{2026, 5, 8, 2}, "7 16:00; "},   // ten hours before
      {{2026, 5, 7, 18}, "7 10:00; "},  // ten hours before would be 8:00, too early
      {{2026, 5, 7, 9}, "6 22:00; "},   // ten hours before would be 23:00, and 10:00 too late
      {{2026, 5, 7, 10, 20}, ""},       // neither the evening nor the morning fits
      {{2026, 5, 10, 12}, ""},          // too far ahead
      {{2026, 5, 6, 13}, ""},           // the time for it has passed
  };
  for (const auto& [end, expected] : cases) EXPECT_EQ(PlannedTimes({.offers = {end}}), expected) << end.ToText();
}

TEST(ReminderSchedulerTest, OnlyOneOfferReminderIsPlanned) {
  EXPECT_EQ(PlannedTimes({.offers = {{2026, 5, 8, 4}, {2026, 5, 8, 2}}}), "7 16:00; ");
  const DateTime hopeless(2026, 5, 7, 10, 20);
  EXPECT_EQ(PlannedTimes({.offers = {hopeless, {2026, 5, 8, 2}}, .daily = {After(27 * 60)}}), "7 15:00; ")
      << "the offer's reminder would come only an hour after the daily one";
}

TEST(ReminderSchedulerTest, PromotionReminderComesInTheMorning) {
  using enum engine::DayOfWeek;
  EXPECT_EQ(PlannedTimes({.promotions = {Wednesday, Thursday}}), "7 08:30; 13 08:30; ");
}

TEST(ReminderSchedulerTest, InactiveHeroSendsTheReminder) {
  config::DailyNotificationRow complaint{.DisplayType = config::DailyNotificationDisplayType::Inactive,
                                         .DwarfText = "notify_day3_dwarf",
                                         .DwarfIcon = "hero-dwarf"};
  const auto plan = PlanNotifications({.daily = {complaint}, .lastPlayed = config::PlayerClass::Drow}, noon);
  ASSERT_EQ(plan.size(), 1u);
  EXPECT_EQ(plan[0].title, "Dwarf:");
  EXPECT_EQ(plan[0].largeIcon, "hero-dwarf");
}

TEST(ReminderSchedulerTest, RemindersArePlannedAtStartup) {
  services::Notifications service;
  const presentation::ReminderScheduler reminders(service, [] { return ReminderSources{.daily = {After(60)}}; });
  EXPECT_EQ(service.Planned().size(), 1u);
}

/*
 * Gives the reminder scheduler a function that collects the daily notifications, the last class
 * played, the ends of offers and the days of promotions, and updates the scheduler along with the
 * app.
 */
#include "game/flow/Reminders.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Tables.h"
#include "game/config/TaskRecords.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/reminders/ReminderScheduler.h"
#include "game/shop/SpecialOffers.h"

namespace flow {

using app::App;

static presentation::ReminderSources FindReminders() {
  const auto& tables = App::Service<config::Tables>();
  presentation::ReminderSources found{.daily = tables.dailyNotifications,
                                      .lastPlayed = App::SavedGame().Hero().playerClass};
  // `LeftTime` is a duration, so the end is counted from now: two hours left at 18:00 gives 20:00.
  for (const shop::SpecialOffer* offer : app::Session<shop::SpecialOffers>().ActiveOffers())
    found.offers.push_back(engine::DateTime::LocalNow() + offer->LeftTime());
  if (const auto& promotions = tables.promotionsList.Promotions) {
    for (const config::Promotion& promotion : *promotions) {
      const auto& days = promotion.Schedule.DaysOfTheWeek;
      // Days are appended without merging, so a day that two promotions share appears twice.
      found.promotions.insert(found.promotions.end(), days.begin(), days.end());
    }
  }
  return found;
}

void ScheduleReminders() {
  app::Game& game = App::Game();
  // The function itself is passed, not its result, so the scheduler can collect again after offers
  // have changed.
  auto& reminders =
      game.services.Make<presentation::ReminderScheduler>(App::Service<services::Notifications>(), FindReminders);
  game.Listen(App::OnUpdated(), [&reminders](float delta) { reminders.RescheduleOnCooldown(delta); });
}

}  // namespace flow

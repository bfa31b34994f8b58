/*
 * Turns what happens in the game into reports for the event tracker. The constructor subscribes to
 * analytics events, resource changes, the log, and suspending and resuming. Events and resources
 * become an AnalyticsEvent, which ReportEvent converts for the event and action topics, while
 * sessions and errors have topics of their own. All reports end in Store, which adds the user ID
 * and hands them to the tracker. Flush asks the tracker to pass them on if maySend allows it, and
 * saves the event counter.
 */
#include "game/analytics/Reports.h"

#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/render/device/Screen.h"
#include "game/account/SaveSync.h"
#include "game/account/StoredProfile.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/SystemInfo.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/Preference.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/online/DeviceId.h"
#include "game/online/ReportTopics.h"
#include "game/presentation/texts/Localisation.h"
#include "services/EventTracker.h"

namespace analytics {

using app::App;

namespace {

const foundation::Preference<bool> isFirstLaunch{"first_launch", true};
const foundation::Preference<int> storedCounter{"EventCounter"};

// Attributes shared by all events from this device.
std::string Context() {
  const app::SystemInfo system;
  const engine::Vector2 screen = engine::Screen::Size();
  Report report("");  // only its attributes are needed
  report.Add("UDID", online::DeviceId());
  report.Add("screen_resolution", fmt::format("{} x {}", screen.x, screen.y));
  report.Add("version_name", system.GetVersionName());
  report.Add("build_code", std::to_string(system.GetVersionCode()));
  report.Add("platform", engine::Lowered(engine::NameOf(system.GetPlatform())));
  report.Add("operating_system", system.GetOperatingSystem());
  report.Add("device_language", presentation::Localisation::SystemLanguage());
  report.Add("device_model", system.GetDeviceModel());
  return report.Take();
}

// Paths would reveal the user's name.
std::string WithoutHome(const std::string& text) {
  const char* home = std::getenv("HOME");
  // HOME may be unset or empty. Then there is nothing to search for, and the text stays as it is.
  return home && *home ? engine::Replaced(text, home, "~") : text;
}

const config::Location* Location() {
  return App::HasGame() ? App::Game().Location() : nullptr;
}

}  // namespace

// Forgets errors that last occurred a second ago or more, then counts this one. The time is
// measured from the latest occurrence, not the first: the same error at 0.0, 0.6 and 1.2 seconds
// gives 1, 2 and 3, but if it comes back at 2.5, it starts again at 1.
int ErrorCounter::Count(const std::string& error, double now) {
  std::erase_if(recentErrors, [now](const RecentError& recent) { return now - recent.last >= 1; });
  const auto found = std::ranges::find(recentErrors, error, &RecentError::error);
  RecentError& repeated = found == recentErrors.end() ? recentErrors.emplace_back(RecentError{.error = error}) : *found;
  repeated.last = now;
  return ++repeated.count;
}

Reports::Reports(services::EventTracker& tracker, model::SavedGame& savedGame, const engine::Clock& clock,
                 const account::SaveSync& saveSync, std::function<bool()> maySend)
    : tracker(tracker),
      savedGame(savedGame),
      clock(clock),
      saveSync(saveSync),
      maySend(std::move(maySend)),
      eventCounter(storedCounter.Get()) {
  tracker.InstallContext({Context()});
  const online::Analytics& analytics = savedGame.Context().analytics;
  Listen(analytics.onEvent, [this](std::string_view name, const auto& details) { HandleEvent(name, details); });
  Listen(analytics.onResource, [this](std::string_view kind, int amount, const auto& reason, const auto& item) {
    HandleResource(kind, amount, reason, item);
  });
  Listen(engine::OnLog(), [this](const engine::LogEntry& entry) {
    const bool isError = entry.kind == engine::LogKind::Error || entry.kind == engine::LogKind::Exception;
    if (isError) HandleError(entry.text);
  });
  // Loot that is still being added up exists only in memory, and would be lost if the system ended
  // the suspended game.
  Listen(App::OnSuspend(), [this] {
    playTime.Pause();
    Finish();
  });
  Listen(App::OnResume(), [this] { playTime.Continue(); });
  // Must come before the first report, which uses the player ID and the country.
  UpdatePlayer();
  if (isFirstLaunch.Get()) HandleEvent("install", {});
  // Cleared only after the event was handled. If the game ends in between, the next start reports
  // the installation again, rather than not at all.
  isFirstLaunch.Set(false);
  Flush();
}

// The loot comes first, so that the flush includes it.
void Reports::Finish() {
  ReportLoot();
  Flush();
}

void Reports::Flush() {
  if (maySend()) tracker.Flush();
  // Saved even if nothing may be sent, so that the sequence numbers continue after a restart.
  storedCounter.Set(eventCounter);
}

// Events

void Reports::HandleEvent(std::string_view name, const online::Details& details) {
  // SaveSync stores the new ID before it raises this event, so UpdatePlayer already finds it.
  if (name == "registered") return UpdatePlayer();  // isn't sent, but all later reports contain the new ID
  if (name.starts_with("session_")) return HandleSession(name);
  const AnalyticsEvent event{.name = name, .details = details, .account = savedGame.Account(), .location = Location()};
  if (name == "purchase_failed")
    return HandleError(fmt::format("IAP purchase failed with error: {}", event.Text("reason")));
  // Remembered for error reports. The event itself is still reported below.
  if (name == "tutorial_change_state") tutorialStep = event.Text("to_state");
  ReportEvent(event);
}

void Reports::HandleResource(std::string_view kind, int amount, const online::Reason& reason,
                             const online::Details& item) {
  // Monsters drop gold and experience all the time. So these are added up, and reported once a minute.
  const bool comesInAllTheTime = reason.name == "loot" && (kind == "gold" || kind == "experience");
  if (comesInAllTheTime) {
    looted[std::string(kind)] += amount;
    // Checked only when loot arrives. If nothing more drops, the sum waits for the next loot or
    // for Finish.
    if (engine::Time::RealNow() - lastLootReport >= 60) ReportLoot();
    return;
  }
  AnalyticsEvent event{.name = kind,
                       .details = item,
                       .amount = amount,
                       .reason = reason.name,
                       .account = savedGame.Account(),
                       .location = Location()};
  // The details of the reason go last. Text returns the first match, so if both have a detail of
  // the same name, it finds the item's.
  event.details.insert(event.details.end(), reason.details.begin(), reason.details.end());
  ReportEvent(event);
}

void Reports::ReportLoot() {
  lastLootReport = engine::Time::RealNow();
  // Empties the sums before reporting them, so that nothing is counted twice. The old map lives
  // until the loop ends, which the events need because their names point to its keys.
  for (const auto& [kind, amount] : std::exchange(looted, {}))
    ReportEvent(
        {.name = kind, .amount = amount, .reason = "loot", .account = savedGame.Account(), .location = Location()});
}

// If this fails, it's logged as a warning. An error in the log would itself be reported.
void Reports::ReportEvent(const AnalyticsEvent& event) {
  try {
    // An event can give a report for both topics, for one or for none. For example, level_up
    // becomes level_changed here and action_level_up below.
    if (auto report = ToEventReport(event)) {
      AddTimes(*report);
      Store(online::eventTopic, std::move(*report));
    }
    // These reports get no times and don't use up a sequence number, so the numbers have no gaps
    // because of them.
    if (auto report = ToActionReport(event)) Store(online::actionTopic, std::move(*report));
  } catch (const std::exception& error) {
    engine::WriteLog(engine::LogKind::Warning, fmt::format("Can't report {}: {}", event.name, error.what()));
  }
}

void Reports::AddTimes(Report& report) {
  report.Add("device_time", engine::DateTime::LocalNow().Format("yyyy-MM-dd HH:mm:ss"));
  report.Add("server_timestamp", clock.Time().UnixSeconds());
  report.Add("is_debug_build", app::SystemInfo().IsDebugBuild());
  // Missing during the first minute, because a report omits 0.
  report.Add("minutes_counter", playTime.Minutes());
  // Increased before use: if 41 was saved, the next report gets 42. The first number ever is 1, as
  // a 0 would be omitted.
  report.Add("sequence_number", ++eventCounter);
  report.Add("country_code", country);
}

// Session events bypass ReportEvent, so their reports contain only the user ID.
void Reports::HandleSession(std::string_view event) {
  UpdatePlayer();
  Store(online::sessionTopic, Report(std::string(event)));
  Flush();
}

void Reports::UpdatePlayer() {
  // Before registration, the ID is empty, and reports are sent without it.
  playerId = saveSync.Player().value_or(online::PlayerId()).id;
  country = account::StoredProfile().countryCode;
}

// Errors

void Reports::HandleError(const std::string& error) {
  // An error may occur in every frame. Then only the first four are reported, until it has stopped for a second.
  const int count = errors.Count(error, engine::Time::RealNow());
  constexpr int maxReportsInARow = 4;
  if (count > maxReportsInARow) return;
  Report report("error");
  report.Add("error_message", WithoutHome(error));
  if (count > 1) report.Add("repeating_error", "true");
  // Errors can occur before there is a state machine, a hero's body or a selected hero. Each
  // attribute is left out if its source doesn't exist yet.
  if (App::HasFSM()) report.Add("app_state", App::FSM().StateName());
  report.Add("tutorial_state", tutorialStep);
  if (const auto* hero = app::FindInSession<creatures::HeroBody>()) report.Add("character_state", hero->StateName());
  if (savedGame.Account().IsHeroSelected()) report.Add("current_character", savedGame.Hero().name);
  Store(online::errorTopic, std::move(report));
  // Flushed at once, in case the game doesn't survive the error.
  Flush();
}

void Reports::Store(std::string_view topic, Report report) {
  const std::string_view suffix = app::SystemInfo().IsDebugBuild() ? online::developerSuffix : "";
  // Has to be added before Take closes the JSON object below.
  report.Add("user_id", playerId);
  tracker.Track({.topic = fmt::format("{}{}", topic, suffix),
                 .name = report.event,
                 .timestamp = engine::DateTime::UtcNow().UnixSeconds(),
                 .attributes = {report.Take()}});
}

}  // namespace analytics

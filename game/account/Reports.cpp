/*
 * Turns what happens in the game into analytics reports and hands them to the tracker. The
 * constructor subscribes to deeds, moves of resources, log entries and the suspension of the app.
 * Deeds and moves become a Fact, which Tell converts for the events topic, the actions topic or
 * both, while sessions and errors build their reports directly. These paths meet in Send, which
 * adds the player's id, so LearnPlayer has to run before the first report. Tracked reports wait in
 * the tracker until Flush passes them on.
 */
#include "game/account/Reports.h"

#include <cstdlib>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/render/device/Screen.h"
#include "game/account/ProfileManager.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/SystemTools.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/Preference.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/online/DeviceId.h"
#include "game/online/TimeManager.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "services/EventTracker.h"

namespace account {

using app::App;

namespace {

// These are only the first part of a topic's name. Send appends "_dev" in debug builds, which
// makes "qir_1.4_errors_dev" of the third.
constexpr const char *events = "qir_1.4", *actions = "qir_1.4_actions", *faults = "qir_1.4_errors",
                     *sessions = "qir_1.4_sessions";

const foundation::Preference<bool> isFirstLaunch{"first_launch", true};
const foundation::Preference<int> storedCounter{"EventCounter"};

// Attributes shared by all events from this device.
std::string Context() {
  const app::SystemTools tools;
  const engine::Vector2 screen = engine::Screen::Size();
  // The event name stays empty because only the attributes from Take are used.
  Report report("");
  report.Add("UDID", online::DeviceId());
  report.Add("screen_resolution", fmt::format("{} x {}", screen.x, screen.y));
  report.Add("version_name", tools.GetVersionName());
  report.Add("build_code", std::to_string(tools.GetVersionCode()));
  report.Add("platform", engine::Lowered(engine::NameOf(tools.GetPlatform())));
  report.Add("operating_system", tools.GetOperatingSystem());
  report.Add("device_language", App::Service<presentation::LocalizationModel>().CurrentLanguage());
  report.Add("device_model", tools.GetDeviceModel());
  return report.Take();
}

// Paths would reveal the user's name.
std::string WithoutHome(const std::string& text) {
  const char* home = std::getenv("HOME");
  // With HOME set to "/home/me", "/home/me/save.json" becomes "~/save.json". If HOME is unset or
  // empty, there is nothing to search for and the text stays as it is.
  return home && *home ? engine::Replaced(text, home, "~") : text;
}

const config::DungeonLocation* Location() {
  return App::HasGame() ? App::Game().Location() : nullptr;
}

}  // namespace

// Forgets errors that have been silent for a second or more, then counts this one. The same error
// at 0.0, 0.5 and 1.2 seconds gives 1, 2 and 3, because each gap is below a second. At 2.5 it has
// been silent for 1.3 seconds, so it starts again at 1. Forgetting first also keeps the list
// short.
int Repetitions::Count(const std::string& error, double now) {
  std::erase_if(known, [now](const Known& each) { return now - each.last >= 1; });
  const auto found = std::ranges::find(known, error, &Known::error);
  Known& repeated = found == known.end() ? known.emplace_back(Known{.error = error}) : *found;
  repeated.last = now;
  return ++repeated.count;
}

Reports::Reports(services::EventTracker& tracker, model::Data& data, const online::TimeManager& time,
                 const ProfileManager& profile, std::function<bool()> maySend)
    : tracker(tracker),
      data(data),
      time(time),
      profile(profile),
      maySend(std::move(maySend)),
      eventCounter(storedCounter.Get()) {
  tracker.InstallContext({Context()});
  const online::Analytics& analytics = data.Context().analytics;
  Listen(analytics.OnDid, [this](std::string_view action, const auto& details) { HearDeed(action, details); });
  Listen(analytics.OnMoved, [this](std::string_view kind, int amount, const auto& reason, const auto& thing) {
    HearMove(kind, amount, reason, thing);
  });
  Listen(engine::OnLog(), [this](const engine::LogEntry& entry) { HearError(entry); });
  Listen(App::OnSuspend(), [this] {
    TellLooted();
    Flush();
  });
  // Has to come before the install event, which already carries the player's id and country.
  LearnPlayer();
  if (isFirstLaunch.Get()) HearDeed("install", {});
  isFirstLaunch.Set(false);
  Flush();
}

void Reports::Flush() {
  if (maySend()) tracker.Flush();
  // The counter is stored even if nothing may be sent yet, because the waiting events have already
  // used their numbers.
  storedCounter.Set(eventCounter);
}

// Events

void Reports::HearDeed(std::string_view action, const online::Details& details) {
  // Session events skip the conversion in Tell and go to a topic of their own.
  if (action.starts_with("session_")) return TellSession(action);
  const Fact fact{.name = action, .details = details, .account = data.Player(), .location = Location()};
  // Remembered for later error reports, which give it as tutorial_state.
  if (action == "tutorial_change_state") lesson = fact.Text("to_state");
  Tell(fact);
}

// Gold and experience come in with every hit, so they are added up and reported once a minute.
void Reports::HearMove(std::string_view kind, int amount, const online::Reason& reason, const online::Details& thing) {
  if (reason.Name == "loot" && (kind == "gold" || kind == "experience")) {
    looted[std::string(kind)] += amount;
    // The time is only checked when loot comes in. If the last report was at second 100, 5 gold at
    // 130 is just added up, and 7 gold at 161 triggers one report of 12.
    if (engine::Time::RealNow() - lastLooted >= 60) TellLooted();
    return;
  }
  Fact fact{.name = kind,
            .details = thing,
            .amount = amount,
            .reason = reason.Name,
            .account = data.Player(),
            .location = Location()};
  // A move has details about the thing and about the reason, and the report gets both in one list.
  fact.details.insert(fact.details.end(), reason.Details.begin(), reason.Details.end());
  Tell(fact);
}

void Reports::TellLooted() {
  lastLooted = engine::Time::RealNow();
  // The exchange empties looted before anything is told, so no amount is reported twice. The
  // location is the current one, not the one where the loot was found.
  for (const auto& [kind, amount] : std::exchange(looted, {}))
    Tell({.name = kind, .amount = amount, .reason = "loot", .account = data.Player(), .location = Location()});
}

// Failures are logged as warnings, because errors in the log are reported themselves.
void Reports::Tell(const Fact& fact) {
  // An exception ends here, so a fact that can't be converted doesn't disturb the game code that
  // raised it. An event that was sent before ToAction throws stays sent.
  try {
    if (auto event = ToEvent(fact)) {
      AddTimes(*event);
      Send(events, std::move(*event));
    }
    if (auto action = ToAction(fact)) Send(actions, std::move(*action));
  } catch (const std::exception& error) {
    engine::WriteLog(engine::LogKind::Warning, fmt::format("Can't report {}: {}", fact.name, error.what()));
  }
}

void Reports::AddTimes(Report& report) {
  report.Add("device_time", engine::DateTime::LocalNow().Format("yyyy-MM-dd HH:mm:ss"));
  report.Add("server_timestamp", time.Time().UnixSeconds());
  report.Add("is_debug_build", app::SystemTools().IsDebugBuild());
  report.Add("minutes_counter", time.SessionTime());
  // Only the events topic calls AddTimes, so actions, sessions and errors leave no gaps in this
  // sequence. After a stored 41, the next event gets 42.
  report.Add("sequence_number", ++eventCounter);
  report.Add("country_code", country);
}

void Reports::TellSession(std::string_view event) {
  // A session can begin right after registration, when the id known so far is still empty.
  LearnPlayer();
  Send(sessions, Report(std::string(event)));
  Flush();
}

void Reports::LearnPlayer() {
  player = profile.Player().value_or(online::PlayerId()).id;
  country = model::Data::ServerPlayerProfile().countryCode;
}

// Errors

void Reports::HearError(const engine::LogEntry& entry) {
  // Warnings have to be ignored here: Tell logs its own failures as warnings, and reporting those
  // could go round in circles.
  if (entry.kind != engine::LogKind::Error && entry.kind != engine::LogKind::Exception) return;
  const int count = errors.Count(entry.text, engine::Time::RealNow());
  constexpr int enough = 4;
  // An error that is logged in every frame is sent four times, the last three marked as repeating.
  // Further ones are still counted, which keeps the error known, so it is reported again only
  // after a second of silence.
  if (count > enough) return;
  Report report("error");
  report.Add("error_message", WithoutHome(entry.text));
  if (count > 1) report.Add("repeating_error", "true");
  // Errors can occur before the state machine, the game or the hero exists, so each is checked
  // before it is asked.
  if (App::HasFSM()) report.Add("app_state", App::FSM().StateName());
  report.Add("tutorial_state", lesson);
  if (App::HasGame() && App::Game().Player()) report.Add("character_state", App::Game().Player()->StateName());
  if (data.Player().IsCharacterSelected()) report.Add("current_character", data.Hero().Name);
  Send(faults, std::move(report));
  Flush();
}

// Debug builds use topics of their own, so that developers aren't counted as players.
void Reports::Send(std::string_view topic, Report report) {
  const char* whose = app::SystemTools().IsDebugBuild() ? "_dev" : "";
  // Must be added before Take, which hands over the finished attributes below.
  report.Add("user_id", player);
  tracker.Track({.topic = fmt::format("{}{}", topic, whose),
                 .name = report.Event,
                 .timestamp = engine::DateTime::UtcNow().UnixSeconds(),
                 .attributes = {report.Take()}});
}

}  // namespace account

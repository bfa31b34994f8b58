#include <algorithm>

#include "engine/core/Text.h"
#include "game/account/Report.h"
#include "game/config/Locations.h"
#include "game/model/account/Player.h"

namespace account {

namespace {

// This topic has three kinds of reports:
//
//   action_level_up         something that the player has done or achieved
//   add_gear, remove_gear   something was added to the hero's belongings or taken away
//   tutorial_error          the tutorial has gone on, or failed

struct Action {
  std::string_view event;  // reported with the prefix "action_"
  bool hasLocation = false;
};
constexpr Action actions[] = {
    {.event = "level_up"},
    {.event = "boss_lost", .hasLocation = true},  // the boss lost, so the player won
    {.event = "first_enter_in_dungeon"},
    {.event = "activate_room_item", .hasLocation = true},
    {.event = "tower_try"},
    {.event = "tower_floor_clean"},
    {.event = "tower_reset"},
    {.event = "tower_blitz"},
    {.event = "maze_boss_try"},
    {.event = "maze_boss_lost", .hasLocation = true},
    {.event = "maze_boss_blitz"},
    {.event = "task_done"},
    {.event = "task_get_reward"},
    {.event = "skill_unlock"},
    {.event = "skill_upgrade"},
    {.event = "craft"},
    {.event = "offline_result"},
};

// The belongings are what is in the bag. So when gear is put on, it is reported as removed.
struct Move {
  std::string_view event, report;
};
constexpr Move moves[] = {
    {.event = "equip", .report = "remove_gear"},
    {.event = "unequip", .report = "add_gear"},
    {.event = "in_socket", .report = "remove_gem"},
    {.event = "remove_gem", .report = "add_gem"},  // taken out of a socket, so it's back in the bag
};

constexpr std::string_view tutorialEvents[] = {"tutorial_change_state", "tutorial_save_state", "tutorial_error"};

Report BeginReport(std::string name, const AnalyticsEvent& event) {
  Report report(std::move(name));
  if (!event.account.IsCharacterSelected()) return report;
  const model::Character& hero = event.account.GetSelectedCharacter();
  report.Add("class", engine::Lowered(engine::NameOf(hero.Class)));
  report.Add("level", hero.Level());
  return report;
}

void AddLocation(const AnalyticsEvent& event, Report& report) {
  if (event.location) report.Add("location", event.location->Id);
}

// What was added or taken away: "gear", "gem", "gold" and so on.
std::string_view ResourceTypeOf(const AnalyticsEvent& event) {
  if (event.name == "crystals") return "crystal";
  const std::string_view itemType = event.Text("resource_type");
  return itemType.empty() ? event.name : itemType;  // events for gold and experience are named after them
}

// `cause` is what has changed the hero's belongings, and `amount` by how much.
Report ResourceReport(const AnalyticsEvent& event, std::string name, std::string_view cause, int amount) {
  Report report = BeginReport(std::move(name), event);
  const bool isInDetails = !event.Text("resource_type").empty();
  if (!isInDetails) report.Add("resource_type", ResourceTypeOf(event));
  report.Add("action", cause);
  report.Add("value", amount);
  if (event.reason.ends_with("loot")) AddLocation(event, report);
  report.Add(event.details);
  return report;
}

}  // namespace

std::optional<Report> ToActionReport(const AnalyticsEvent& event) {
  const bool isTutorial = std::ranges::count(tutorialEvents, event.name) > 0;
  if (isTutorial) {
    Report report = BeginReport(std::string(event.name), event);
    report.Add(event.details);
    return report;
  }
  // The tutorial begins before the player has chosen a hero. Everything else needs one.
  if (!event.account.IsCharacterSelected()) return {};

  const auto action = std::ranges::find(actions, event.name, &Action::event);
  if (action != std::end(actions)) {
    Report report = BeginReport(fmt::format("action_{}", event.name), event);
    if (action->hasLocation) AddLocation(event, report);
    report.Add(event.details);
    return report;
  }

  const auto move = std::ranges::find(moves, event.name, &Move::event);
  if (move != std::end(moves)) return ResourceReport(event, std::string(move->report), event.name, 1);

  if (event.amount == 0) return {};
  const char* change = event.amount > 0 ? "add" : "remove";
  const std::string name = fmt::format("{}_{}", change, ResourceTypeOf(event));
  return ResourceReport(event, name, event.reason, std::abs(event.amount));
}

}  // namespace account

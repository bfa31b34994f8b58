#include <span>

#include "engine/core/Text.h"
#include "game/account/Report.h"
#include "game/config/Locations.h"
#include "game/model/account/Player.h"

namespace account {

namespace {

// Reported as "action_level_up" and so on.
constexpr std::string_view actions[] = {
    "level_up",
    "boss_lost",  // the boss lost, so the player won
    "first_enter_in_dungeon",
    "activate_room_item",
    "tower_try",
    "tower_floor_clean",
    "tower_reset",
    "tower_blitz",
    "maze_boss_try",
    "maze_boss_lost",
    "maze_boss_blitz",
    "task_done",
    "task_get_reward",
    "skill_unlock",
    "skill_upgrade",
    "craft",
    "offline_result",
};
constexpr std::string_view actionsWithLocation[] = {"boss_lost", "activate_room_item", "maze_boss_lost"};
// Also reported before a hero is selected.
constexpr std::string_view tutorialEvents[] = {"tutorial_change_state", "tutorial_save_state", "tutorial_error"};

// Events that move an item from the bag to the hero or back. Reports count what is in the bag. So if the hero equips
// gear, it is reported as removed.
struct Move {
  std::string_view name, reportedAs;
};
constexpr Move moves[] = {
    {"equip", "remove_gear"},
    {"unequip", "add_gear"},
    {"in_socket", "remove_gem"},
    {"remove_gem", "add_gem"},  // from a socket
};

bool IsOneOf(std::span<const std::string_view> names, std::string_view name) {
  return std::ranges::count(names, name) > 0;
}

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

Report ActionReport(const AnalyticsEvent& event, std::string name) {
  Report report = BeginReport(std::move(name), event);
  if (IsOneOf(actionsWithLocation, event.name)) AddLocation(event, report);
  report.Add(event.details);
  return report;
}

// What was gained or spent: gear, gold and so on. Items have their type in the details of the event. For everything
// else, the name of the event is the type.
std::string_view ResourceTypeOf(const AnalyticsEvent& event) {
  const std::string_view type = event.Text("resource_type");
  if (event.name == "crystals") return "crystal";
  return type.empty() ? event.name : type;
}

// `cause` is why the number of resources has changed.
Report ResourceReport(const AnalyticsEvent& event, std::string name, std::string_view cause, int amount) {
  Report report = BeginReport(std::move(name), event);
  const bool isTypeInDetails = !event.Text("resource_type").empty();
  if (!isTypeInDetails) report.Add("resource_type", ResourceTypeOf(event));
  report.Add("action", cause);
  report.Add("value", amount);
  if (event.reason.ends_with("loot")) AddLocation(event, report);
  report.Add(event.details);
  return report;
}

}  // namespace

std::optional<Report> ToActionReport(const AnalyticsEvent& event) {
  if (IsOneOf(tutorialEvents, event.name)) return ActionReport(event, std::string(event.name));
  if (!event.account.IsCharacterSelected()) return {};
  if (IsOneOf(actions, event.name)) return ActionReport(event, fmt::format("action_{}", event.name));

  const auto move = std::ranges::find(moves, event.name, &Move::name);
  if (move != std::end(moves)) return ResourceReport(event, std::string(move->reportedAs), event.name, 1);

  // All other events of this topic are about something gained or spent.
  if (event.amount == 0) return {};
  const char* change = event.amount > 0 ? "add" : "remove";
  const std::string name = fmt::format("{}_{}", change, ResourceTypeOf(event));
  return ResourceReport(event, name, event.reason, std::abs(event.amount));
}

}  // namespace account

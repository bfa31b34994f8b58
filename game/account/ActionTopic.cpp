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

// Events that move an item out of the hero's bag or back into it. The reports say what this changes in the bag. So when
// gear is equipped, it is reported as removed.
struct Move {
  std::string_view event, report;
};
constexpr Move moves[] = {
    {.event = "equip", .report = "remove_gear"},
    {.event = "unequip", .report = "add_gear"},
    {.event = "in_socket", .report = "remove_gem"},
    {.event = "remove_gem", .report = "add_gem"},  // taken out of a socket, so it's back in the bag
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

// What was gained or spent: "gear", "gold" and so on. Events for items have it in their details. For everything else,
// it's the name of the event.
std::string_view ResourceTypeOf(const AnalyticsEvent& event) {
  if (event.name == "crystals") return "crystal";
  const bool isItem = !event.Text("resource_type").empty();
  return isItem ? event.Text("resource_type") : event.name;
}

// `cause` is why the number of resources has changed.
Report ResourceReport(const AnalyticsEvent& event, std::string name, std::string_view cause, int amount) {
  Report report = BeginReport(std::move(name), event);
  const bool isItem = !event.Text("resource_type").empty();
  if (!isItem) report.Add("resource_type", ResourceTypeOf(event));  // for items, it comes with the details below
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

  const auto move = std::ranges::find(moves, event.name, &Move::event);
  if (move != std::end(moves)) return ResourceReport(event, std::string(move->report), event.name, 1);

  // All other actions gain or spend something.
  if (event.amount == 0) return {};
  const char* change = event.amount > 0 ? "add" : "remove";
  const std::string name = fmt::format("{}_{}", change, ResourceTypeOf(event));
  return ResourceReport(event, name, event.reason, std::abs(event.amount));
}

}  // namespace account

#include <algorithm>

#include "engine/core/Text.h"
#include "game/analytics/Report.h"
#include "game/config/Locations.h"
#include "game/model/account/Account.h"

namespace analytics {

// What players do with their heroes, and what is added to the heroes' belongings or taken away. Examples:
//
//   Event                         Report           Attributes, apart from those of the hero and the event
//   level_up                      action_level_up
//   equip, with a helmet          remove_gear      action: equip, value: 1
//   30 gold less, for item_craft  remove_gold      action: item_craft, value: 30, resource_type: gold
//   tutorial_save_state           tutorial_save_state

namespace {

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
};

// Items that are moved between the bag and what the hero wears. Only the bag counts as belongings.
struct Move {
  std::string_view event, report;
};
constexpr Move moves[] = {
    {.event = "equip", .report = "remove_gear"},
    {.event = "unequip", .report = "add_gear"},
    {.event = "in_socket", .report = "remove_gem"},
    {.event = "remove_gem", .report = "add_gem"},  // removed from its socket, so it's added to the bag
};

constexpr std::string_view tutorialEvents[] = {"tutorial_change_state", "tutorial_save_state"};

Report BeginReport(std::string name, const AnalyticsEvent& event) {
  Report report(std::move(name));
  if (!event.account.IsHeroSelected()) return report;
  const model::Hero& hero = event.account.SelectedHero();
  report.Add("class", engine::Lowered(engine::NameOf(hero.playerClass)));
  report.Add("level", hero.Level());
  return report;
}

// Events that didn't happen where the player is now, such as gains from the time away, have a location of their own.
void AddLocation(const AnalyticsEvent& event, Report& report) {
  const bool hasOwn = !event.Text("location").empty();
  if (event.location && !hasOwn) report.Add("location", event.location->id);
}

Report ToTutorialReport(const AnalyticsEvent& event) {
  Report report = BeginReport(std::string(event.name), event);
  report.Add(event.details);
  return report;
}

Report ToReport(const Action& action, const AnalyticsEvent& event) {
  Report report = BeginReport(fmt::format("action_{}", event.name), event);
  if (action.hasLocation) AddLocation(event, report);
  report.Add(event.details);
  return report;
}

Report ToReport(const Move& move, const AnalyticsEvent& event) {
  Report report = BeginReport(std::string(move.report), event);
  report.Add("action", event.name);
  report.Add("value", 1);
  report.Add(event.details);
  return report;
}

// Something was gained or spent: items, gold, crystals, experience or skill points.
Report ToResourceReport(const AnalyticsEvent& event) {
  // The details of an item include its type, such as "gear". All others have no type, but the event is named after
  // them.
  const std::string_view itemType = event.Text("resource_type");
  const bool isItem = !itemType.empty();
  const std::string_view otherType = event.name == "crystals" ? "crystal" : event.name;

  const char* change = event.amount > 0 ? "add" : "remove";
  Report report = BeginReport(fmt::format("{}_{}", change, isItem ? itemType : otherType), event);
  if (!isItem) report.Add("resource_type", otherType);
  report.Add("action", event.reason);
  report.Add("value", std::abs(event.amount));
  const bool wasFound = event.reason.ends_with("loot");  // such as "boss_loot"
  if (wasFound) AddLocation(event, report);
  report.Add(event.details);
  return report;
}

}  // namespace

std::optional<Report> ToActionReport(const AnalyticsEvent& event) {
  const bool isTutorial = std::ranges::count(tutorialEvents, event.name) > 0;
  if (isTutorial) return ToTutorialReport(event);

  // The tutorial begins before the player has chosen a hero. Everything else needs one.
  if (!event.account.IsHeroSelected()) return {};

  const auto action = std::ranges::find(actions, event.name, &Action::event);
  if (action != std::end(actions)) return ToReport(*action, event);

  const auto move = std::ranges::find(moves, event.name, &Move::event);
  if (move != std::end(moves)) return ToReport(*move, event);

  if (event.amount != 0) return ToResourceReport(event);
  return {};
}

}  // namespace analytics

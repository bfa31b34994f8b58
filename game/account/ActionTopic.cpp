#include "engine/core/Text.h"
#include "game/account/Report.h"
#include "game/config/Locations.h"
#include "game/model/account/Player.h"

namespace account {

namespace {

struct ActionRow {
  std::string_view name, reportedAs;
  bool addsLocation = false;
  bool isMove = false;  // moves a single item that the hero keeps
};

constexpr ActionRow actionRows[] = {
    {"level_up", "action_level_up"},
    {"boss_lost", "action_boss_lost", true},
    {"first_enter_in_dungeon", "action_first_enter_in_dungeon"},
    {"activate_room_item", "action_activate_room_item", true},
    {"tower_try", "action_tower_try"},
    {"tower_floor_clean", "action_tower_floor_clean"},
    {"tower_reset", "action_tower_reset"},
    {"tower_blitz", "action_tower_blitz"},
    {"maze_boss_try", "action_maze_boss_try"},
    {"maze_boss_lost", "action_maze_boss_lost", true},
    {"maze_boss_blitz", "action_maze_boss_blitz"},
    {"task_done", "action_task_done"},
    {"task_get_reward", "action_task_get_reward"},
    {"skill_unlock", "action_skill_unlock"},
    {"skill_upgrade", "action_skill_upgrade"},
    {"craft", "action_craft"},
    {"offline_result", "action_offline_result"},
    {"tutorial_change_state", "tutorial_change_state"},
    {"tutorial_save_state", "tutorial_save_state"},
    {"tutorial_error", "tutorial_error"},
    {"equip", "remove_gear", false, true},
    {"unequip", "add_gear", false, true},
    {"in_socket", "remove_gem", false, true},
    {"remove_gem", "add_gem", false, true},
};

// All gear is reported as "gear", whatever its slot. Things without a resource type are reported by their own name.
std::string_view ResourceTypeOf(const AnalyticsEvent& event) {
  if (event.name == "crystals") return "crystal";
  const std::string_view type = event.Text("resource_type");
  return type.empty() ? event.name : type;
}

}  // namespace

std::optional<Report> ToActionReport(const AnalyticsEvent& event) {
  const auto row = std::ranges::find(actionRows, event.name, &ActionRow::name);
  const bool isKnown = row != std::end(actionRows);
  if (!isKnown && event.amount == 0) return {};

  const bool hasHero = event.account.IsCharacterSelected();
  if (!hasHero && !event.name.starts_with("tutorial")) return {};  // the tutorial starts before a hero is selected
  Report report(isKnown ? std::string(row->reportedAs)
                        : fmt::format("{}_{}", event.amount < 0 ? "remove" : "add", ResourceTypeOf(event)));
  if (hasHero) {
    const model::Character& hero = event.account.GetSelectedCharacter();
    report.Add("class", engine::Lowered(engine::NameOf(hero.Class)));
    report.Add("level", hero.Level());
  }
  if (!isKnown || row->isMove) {
    if (event.Text("resource_type").empty()) report.Add("resource_type", ResourceTypeOf(event));
    report.Add("action", isKnown ? event.name : event.reason);
    report.Add("value", isKnown ? 1 : std::abs(event.amount));
  }
  const bool addsLocation = isKnown ? row->addsLocation : event.reason.ends_with("loot");
  if (addsLocation && event.location) report.Add("location", event.location->Id);
  report.Add(event.details);
  return report;
}

}  // namespace account

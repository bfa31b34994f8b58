#include "engine/core/Text.h"
#include "game/account/Report.h"
#include "game/config/Locations.h"
#include "game/model/account/Player.h"

namespace account {

namespace {

struct ActionRow {
  std::string_view fact, event;
  bool tellsLocation = false;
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
std::string_view ResourceTypeOf(const Fact& fact) {
  if (fact.name == "crystals") return "crystal";
  const std::string_view type = fact.Text("resource_type");
  return type.empty() ? fact.name : type;
}

}  // namespace

std::optional<Report> ToAction(const Fact& fact) {
  const auto row = std::ranges::find(actionRows, fact.name, &ActionRow::fact);
  const bool isKnown = row != std::end(actionRows);
  if (!isKnown && fact.amount == 0) return {};

  const bool hasHero = fact.account.IsCharacterSelected();
  if (!hasHero && !fact.name.starts_with("tutorial")) return {};  // the tutorial starts before a hero is selected
  Report report(isKnown ? std::string(row->event)
                        : fmt::format("{}_{}", fact.amount < 0 ? "remove" : "add", ResourceTypeOf(fact)));
  if (hasHero) {
    const model::Character& hero = fact.account.GetSelectedCharacter();
    report.Add("class", engine::Lowered(engine::NameOf(hero.Class)));
    report.Add("level", hero.Level());
  }
  if (!isKnown || row->isMove) {
    if (fact.Text("resource_type").empty()) report.Add("resource_type", ResourceTypeOf(fact));
    report.Add("action", isKnown ? fact.name : fact.reason);
    report.Add("value", isKnown ? 1 : std::abs(fact.amount));
  }
  const bool isHere = isKnown ? row->tellsLocation : fact.reason.ends_with("loot");
  if (isHere && fact.location) report.Add("location", fact.location->Id);
  report.Add(fact.details);
  return report;
}

}  // namespace account

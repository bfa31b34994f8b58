#pragma once

// UI events that tutorial lessons wait for, in addition to windows opening and closing.
namespace app::actions {

constexpr const char* PortalUsed = "ingame_boss_fight_button_pressed";
constexpr const char* OfflineReportDue = "show_offline_result";  // open, or opens as soon as no other window is open
constexpr const char* NoOfflineReport = "hide_offline_result";

constexpr const char* SkillLearned = "skill_unlocking_unlock_button_pressed";
constexpr const char* SkillUpgraded = "skill_unlocking_upgrade_button_pressed";

}  // namespace app::actions

#pragma once

// UI events that tutorial lessons wait for, in addition to windows opening and closing. Also used in analytics.
namespace app::told {

constexpr const char* BagPressed = "ingame_equipment_button_pressed";
constexpr const char* PortalUsed = "ingame_boss_fight_button_pressed";
constexpr const char* NothingFromAway = "hide_offline_result";
constexpr const char* NoOffer = "special_offer_on_close";
constexpr const char* GameRated = "rateus_close";

constexpr const char* ThingNear = "interactive_item_notification_shown";
constexpr const char* ThingUsed = "interactive_item_notification_pressed";
constexpr const char* ThingGone = "interactive_item_notification_hidden";

constexpr const char* ElementChosen = "skill_unlocking_tab_selected";
constexpr const char* SkillLearnt = "skill_unlocking_unlock_button_pressed";
constexpr const char* SkillImproved = "skill_unlocking_upgrade_button_pressed";
constexpr const char* SlotWanted = "skill_unlocking_equip_button_pressed";  // to put a skill into
constexpr const char* SlotChosen = "skill_unlocking_equip_success";
constexpr const char* SlotChoiceLeft = "skill_unlocking_equip_canceled";

}  // namespace app::told

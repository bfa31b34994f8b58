#pragma once

// What windows tell the lessons, beside their own names when they open and close. Reports name it, too.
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
constexpr const char* SlotWanted = "skill_unlocking_equip_button_pressed";  // for a skill
constexpr const char* SlotChosen = "skill_unlocking_equip_success";
constexpr const char* SlotChoiceLeft = "skill_unlocking_equip_canceled";

}  // namespace app::told

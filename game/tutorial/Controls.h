#pragma once
#include "game/tutorial/Step.h"

namespace engine {
class Object;
}

namespace tutorial {

// A step points at an object path, or at one of these placeholders in parentheses, whose path depends on what the
// player owns.
constexpr const char* learnableSkill = "(learnable skill)";    // the button that learns it
constexpr const char* upgradableSkill = "(upgradable skill)";  // the button that upgrades it
constexpr const char* lastGear = "(last gear)";                // in the inventory
constexpr const char* legendaryWeapon = "(legendary weapon)";

// Controls in a run that several lessons point at. Below them are the notices of chests and hatches. Players have to
// click those in time, so the hand mustn't hide them.
constexpr Control inventoryButton{"Corner/Inventory", Hand::LowerLeft};
constexpr Control exitButton{"Corner/Leave", Hand::LowerLeft};  // leads to the hall

// Controls on other screens that several lessons point at
constexpr const char* equipmentTab = "Footer/Equipment";
constexpr const char* inventoryTab = "Footer/Inventory";
constexpr const char* weaponSlot = "Slots/Weapon";  // in the equipment

// Finds the control and scrolls it into view. Null while another screen is open.
engine::Object* FindControl(std::string_view control);

}  // namespace tutorial

#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// Right after the lesson on the maze, the player unlocks a socket of their weapon, and puts a gem into it. They may
// already have done a part of that on their own, or all of it.
std::vector<Step> lessons::Socketing() {
  const char* firstSocket = "SlotInfoWindow/Content/Sockets/Socket0";
  return {
      {.id = openGearToUnlock,
       .effect = Effect::GiveGemAndGold,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .resumeAt = openGearToUnlock,
       .transitions = {{Opened("Equipment"), chooseWeaponToUnlock}}},
      {.id = chooseWeaponToUnlock,
       .control = weaponSlot,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{Opened("SlotInfo"), unlockSocket}}},
      {.id = unlockSocket,
       .skip = Skip{.when = Condition::IsSocketUnlocked, .to = chooseSocket},
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_unlock_slot",
       .transitions = {{Pressed, confirmUnlocking}}},
      {.id = confirmUnlocking,
       .control = "MessageWindow/Content/Buttons/Confirm",
       .isDark = true,
       .text = "equipment_gem_unlock_slot_confirm",
       .transitions = {{Pressed, chooseSocket}}},
      {.id = chooseSocket,
       .skip = Skip{.when = Condition::HasGemInSocket, .to = towerStart.wait},
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_slot_select",
       .transitions = {{Opened("GemsSelection"), chooseGem}}},
      {.id = chooseGem,
       .control = "GemsSelectionWindow/Content/List/View/Things/Gem",
       .isDark = true,
       .text = "equipment_gem_select_gem",
       .transitions = {{Pressed, towerStart.wait}}},
  };
}

}  // namespace tutorial

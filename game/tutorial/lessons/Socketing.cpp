#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;
using enum Condition;

// Right after the lesson on the maze, the player unlocks a socket of their weapon, and puts a gem into it.
std::vector<Step> lessons::Socketing() {
  const char* firstSocket = "SlotInfoWindow/Content/Sockets/Socket0";
  return {
      ResumeInHall(resumeAfterMaze, giveGem),
      ResumeInHall(resumeUnlocking, openGearToUnlock),
      ResumeInHall(resumeWithOpenSocket, openGearWithOpenSocket),
      {.id = giveGem, .effect = Effect::GiveGemAndGold, .transitions = {{Immediately, openGearToUnlock}}},
      {.id = openGearToUnlock,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .resumeAt = resumeUnlocking,
       .transitions = {{Opened("Equipment"), chooseWeaponToUnlock}}},
      // The player may already have done a part of the lesson on their own, or all of it.
      {.id = chooseWeaponToUnlock,
       .control = weaponSlot,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{Opened("SlotInfo"), endSocketing, HasGemInSocket},
                       {Opened("SlotInfo"), chooseSocket, IsSocketUnlocked},
                       {Opened("SlotInfo"), unlockSocket}}},
      {.id = unlockSocket,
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
       .control = firstSocket,
       .isDark = true,
       .text = "equipment_gem_slot_select",
       .resumeAt = resumeWithOpenSocket,
       .transitions = {{Opened("GemsSelection"), chooseGem}}},
      {.id = chooseGem,
       .control = "GemsSelectionWindow/Content/List/View/Things/Gem",
       .isDark = true,
       .text = "equipment_gem_select_gem",
       .transitions = {{Pressed, endSocketing}}},
      {.id = endSocketing,
       .kind = Kind::Summary,
       .text = "socceting_summary",
       .resumeAt = towerStart.resume,
       .transitions = {{InDungeon, towerStart.waitInRun}}},

      // The last session ended after the player had unlocked the socket. So they come back to fill it.
      {.id = openGearWithOpenSocket,
       .control = equipmentTab,
       .isDark = true,
       .text = "equipment_gem_go_equipment",
       .transitions = {{Opened("Equipment"), chooseWeaponWithOpenSocket}}},
      {.id = chooseWeaponWithOpenSocket,
       .control = weaponSlot,
       .isDark = true,
       .text = "equipment_gem_select_slot",
       .transitions = {{Opened("SlotInfo"), chooseSocket}}},
  };
}

}  // namespace tutorial

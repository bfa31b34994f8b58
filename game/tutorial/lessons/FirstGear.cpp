#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// After the first boss, the player learns where the loot is, and where they can wear it. Marks on the screen lead them
// to the rest.
std::vector<Step> lessons::FirstGear() {
  return {
      {.id = openGear,
       .control = inventoryButton,
       .text = "go_equip_item_inventory",
       .transitions = {{Opened("Equipment"), chooseGearSlot}}},
      {.id = chooseGearSlot,
       .control = "Slots/Armguard",
       .text = "item_equiping_summary",
       .resumeAt = waitForLevel5,
       .transitions = {{Opened("SlotInfo"), waitForLevel5}, {InDungeon, waitForLevel5}}},
  };
}

}  // namespace tutorial

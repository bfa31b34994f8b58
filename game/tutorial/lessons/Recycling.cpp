/*
 * Builds a chain of three dark steps, from the inventory tab to the recycle button, that hands
 * over to the crafting lesson.
 */
#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 15, the player recycles a spare pair of gloves, and gets materials for it.
std::vector<Step> lessons::Recycling() {
  // The gloves come with the second step, which begins only after the inventory has opened.
  const std::vector<Step> lesson = {
      {.id = openInventoryToRecycle,
       .control = inventoryTab,
       .isDark = true,
       .text = "recycle_go_inventory",
       .transitions = {{Opened("Inventory"), chooseItemToRecycle}}},
      {.id = chooseItemToRecycle,
       .effect = Effect::GivePlainGloves,
       .control = lastGear,
       .isDark = true,
       .transitions = {{Opened("ItemInfo"), recycleItem}}},
      {.id = recycleItem,
       .control = "InventoryItemInfoWindow/Content/Card/Buttons/Recycle",
       .isDark = true,
       .text = "recycle_press_button",
       .transitions = {{Pressed, craftingStart.wait}}},
  };
  // Crafting is set to level 15 as well, so no level lies between the two lessons.
  return LessonInHall({.level = 15, .ids = recyclingStart, .wayOut = inventoryButton}, lesson);
}

}  // namespace tutorial

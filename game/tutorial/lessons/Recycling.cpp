#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 15, the player recycles a spare pair of gloves, and gets materials for it.
std::vector<Step> lessons::Recycling() {
  // Waits until the hero has reached the level, and then leads the player to the lesson. It begins in the hall or in
  // the equipment, or with its second step if they are already in the inventory. If they go back to the dungeon during
  // the lesson, `recyclingStart.waitInRun` leads them here again.
  const std::vector<Step> start = StartLesson({.level = 15,
                                               .ids = recyclingStart,
                                               .firstStep = openInventoryToRecycle,
                                               .screens = {"Equipment", "Inventory"},
                                               .wayOut = inventoryButton});

  const std::vector<Step> lesson = {
      {.id = openInventoryToRecycle,
       .control = inventoryTab,
       .isDark = true,
       .text = "recycle_go_inventory",
       .transitions = {{Opened("Inventory"), chooseItemToRecycle}, {InDungeon, recyclingStart.waitInRun}}},
      {.id = chooseItemToRecycle,
       .effect = Effect::GivePlainGloves,
       .control = lastGear,
       .isDark = true,
       .transitions = {{Opened("ItemInfo"), recycleItem},
                       {InHall, openInventoryToRecycle},
                       {InDungeon, recyclingStart.waitInRun}}},
      {.id = recycleItem,
       .control = "InventoryItemInfoWindow/Content/Card/Buttons/Recycle",
       .isDark = true,
       .text = "recycle_press_button",
       .transitions = {{Pressed, takeMaterials},
                       {InHall, openInventoryToRecycle},
                       {InDungeon, recyclingStart.waitInRun}}},
      // The player closes the window that shows the materials. But the game may first have asked whether they really
      // want to recycle the item. If they said no, there is no such window, and the lesson ends when they leave the
      // screen.
      {.id = takeMaterials,
       .resumeAt = craftingInHall,
       .transitions = {{Closed("CraftResult"), endRecycling}, {InHall, craftingInHall}, {InDungeon, craftingInRun}}},
      {.id = endRecycling,
       .kind = Kind::Summary,
       .text = "item_recycling_summary",
       .transitions = {{InDungeon, craftingInRun}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial

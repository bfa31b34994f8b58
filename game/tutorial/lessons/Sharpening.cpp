/*
 * Builds a chain of four dark steps, from the equipment tab to the button that sharpens the
 * weapon, and hands over to the recycling lesson.
 */
#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 10, the player sharpens their weapon.
std::vector<Step> lessons::Sharpening() {
  // The materials come with the third step, once the slot's window is open. The last two steps end
  // with the press itself, not with a window event.
  const std::vector<Step> lesson = {
      {.id = openGearToSharpen,
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .transitions = {{Opened("Equipment"), chooseGearToSharpen}}},
      {.id = chooseGearToSharpen,
       .control = weaponSlot,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{Opened("SlotInfo"), openSharpening}}},
      {.id = openSharpening,
       .effect = Effect::GiveSharpeningMaterials,
       .control = "SlotInfoWindow/Content/Sharp",
       .isDark = true,
       .transitions = {{Pressed, sharpenGear}}},
      {.id = sharpenGear,
       .control = "ItemSharpeningWindow/Content/Sharped/Sharp",
       .isDark = true,
       .text = "item_sharpening_summary",
       .transitions = {{Pressed, recyclingStart.wait}}},
  };
  // Recycling is set to level 15, five levels above this lesson.
  return LessonInHall({.level = 10, .ids = sharpeningStart, .wayOut = inventoryButton}, lesson);
}

}  // namespace tutorial

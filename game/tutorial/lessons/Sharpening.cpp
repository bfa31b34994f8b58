#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 10, the player sharpens their weapon.
std::vector<Step> lessons::Sharpening() {
  const std::vector<Step> lesson = {
      {.id = openGearToSharpen,
       .control = equipmentTab,
       .isDark = true,
       .text = "sharp_go_inventory",
       .transitions = {{Opened("Equipment"), chooseGearToSharpen}, {InDungeon, sharpeningStart.leaveRun}}},
      {.id = chooseGearToSharpen,
       .control = weaponSlot,
       .isDark = true,
       .text = "sharp_select_slot",
       .transitions = {{Opened("SlotInfo"), openSharpening},
                       {InHall, openGearToSharpen},
                       {InDungeon, sharpeningStart.leaveRun}}},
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
  return Join(
      {StartLesson({.level = 10, .ids = sharpeningStart, .firstStep = openGearToSharpen, .wayOut = inventoryButton}),
       lesson});
}

}  // namespace tutorial

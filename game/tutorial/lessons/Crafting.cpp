#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// Right after the lesson on recycling, the player crafts a legendary weapon. They only get the materials at the forge.
// Otherwise, they could spend them on the way, and would get them again.
std::vector<Step> lessons::Crafting() {
  const std::vector<Step> lesson = {
      {.id = openCrafting,
       .control = "HallScreen/Craft",
       .isDark = true,
       .text = "go_craft",
       .transitions = {{Opened("Craft"), chooseItemToCraft}}},
      {.id = chooseItemToCraft,
       .control = legendaryWeapon,
       .isDark = true,
       .text = "select_craft_item",
       .transitions = {{Pressed, craftItem}}},
      {.id = craftItem,
       .effect = Effect::GiveCraftingMaterials,
       .control = "CraftScreen/Content/Chosen/Craft",
       .isDark = true,
       .text = "press_craft_buttin",
       .transitions = {{Pressed, mazeStart.wait}}},
  };
  return LessonInHall({.level = 15, .ids = craftingStart, .text = "item_recycling_summary"}, lesson);
}

}  // namespace tutorial

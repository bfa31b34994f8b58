#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace events;
using namespace ids;

// Right after the lesson on recycling, the player crafts a legendary weapon:
//
//   in the dungeon   begins with craftingInRun. Then a hand points at the way to the hall
//   in the hall      begins with craftingInHall
//
// Once they are in the hall, both go on with `openCrafting`. They only get the materials at the forge. Otherwise, they
// could spend them on the way, and would get them again.
std::vector<Step> lessons::Crafting() {
  const std::vector<Step> lesson = {
      ResumeInHall(resumeCrafting, openCrafting),
      {.id = craftingInRun, .resumeAt = resumeCrafting, .transitions = {{Immediately, craftingStart.leaveRun}}},
      // A session may start with this. Then the player may first have to read the report about their offline progress.
      // `resumeCrafting` waits for that, and leads on to `openCrafting`.
      {.id = craftingInHall, .resumeAt = resumeCrafting, .transitions = {{Immediately, resumeCrafting}}},

      {.id = openCrafting,
       .control = "HallScreen/Craft",
       .isDark = true,
       .text = "go_craft",
       .transitions = {{Opened("Craft"), chooseItemToCraft}, {InDungeon, craftingStart.leaveRun}}},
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
       .transitions = {{Pressed, takeCraftedItem}}},
      // The player closes the window that shows the weapon. If they didn't want to craft it after all, there is no such
      // window, and the lesson ends when they leave the screen.
      {.id = takeCraftedItem,
       .resumeAt = mazeStart.resume,
       .transitions = {{Closed("CraftResult"), endCrafting},
                       {InHall, mazeStart.waitInHall},
                       {InDungeon, mazeStart.waitInRun}}},
      {.id = endCrafting,
       .kind = Kind::Summary,
       .text = "craft_summary",
       .transitions = {{InDungeon, rateAfterCrafting}}},
      {.id = rateAfterCrafting, .effect = Effect::AskForRating, .transitions = {{InDungeon, mazeStart.waitInRun}}},
  };
  std::vector<Step> wayOut = LeaveRun({.ids = craftingStart, .firstStep = openCrafting});
  for (Step& step : wayOut) {
    if (step.id == craftingStart.leaveOtherScreen) step.resumeAt = resumeCrafting;  // already saved; only for analytics
  }
  return Join({lesson, wayOut});
}

}  // namespace tutorial

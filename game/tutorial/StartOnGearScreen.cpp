#include "game/tutorial/StartOnGearScreen.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

std::vector<Step> StartOnGearScreen(const GearScreenStart& start) {
  const ids::StartIds& ids = start.ids;
  // From the dungeon, players always come to the equipment first. For sharpening, that is the right screen. For
  // recycling, `openScreen` then points at the tab of the inventory.
  const StepId afterLeavingRun = start.screen == "Equipment" ? start.chooseGear : start.openScreen;

  return {
      // Until the hero has reached the level, the player plays freely. Each place has its own waiting step: the screen
      // of the lesson, the hall, the dungeon, and all other screens. When the player goes to another place, the step of
      // that place begins. If the hero has the level by then, it is over immediately.
      {.id = start.waitOnScreen,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.chooseGear},
                       {Opened(start.screen), start.waitOnScreen},  // still there
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitInHall,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.openScreen},
                       {Opened(start.screen), start.waitOnScreen},
                       {InHall, ids.waitInHall},  // still there
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitInRun,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {Opened("BossDefeated"), ids.bossFight},  // the hero had lost, but was resurrected and won
                       {Opened(start.screen), start.waitOnScreen},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},  // still there
                       {OtherWindow, ids.waitElsewhere}}},
      // Here, the lesson can't begin, whatever the hero's level is. It waits until the player goes to another place.
      {.id = ids.waitElsewhere,
       .kind = Kind::Waiting,
       .transitions = {{Opened(start.screen), start.waitOnScreen},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},

      // The hero has reached the level in the dungeon. A hand points at the button that opens the equipment.
      {.id = ids.leaveRun,
       .control = inventoryButton,
       .transitions = {{Opened("Equipment"), afterLeavingRun},
                       {InHall, start.openScreen},
                       {InDungeon, ids.leaveRun},  // still there
                       {PortalUsed, ids.bossFight},
                       {OtherWindow, ids.leaveOtherScreen}}},
      // Instead, the player has gone to another screen. The tutorial shows nothing there.
      {.id = ids.leaveOtherScreen,
       .transitions = {{Opened(start.screen), start.chooseGear},
                       {InHall, start.openScreen},
                       {InDungeon, ids.leaveRun},
                       {OtherWindow, ids.leaveOtherScreen}}},

      // The player fights a boss, and closes the window with the result. Then they are back in the dungeon.
      FightBoss(ids.bossFight, ids.waitInRun),
  };
}

}  // namespace tutorial

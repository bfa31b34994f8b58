#include "game/tutorial/StartOnGearScreen.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

std::vector<Step> StartOnGearScreen(const GearScreenStart& start) {
  const ids::StartIds& ids = start.ids;
  // The button in the dungeon always opens the equipment. If the lesson needs the inventory, its first step then points
  // at the tab that leads there.
  const StepId beginInEquipment = start.screen == "Equipment" ? start.chooseGear : start.openScreen;

  return {
      // Until the hero has reached the level, the player plays freely. Each place has its own waiting step: the screen
      // of the lesson, the hall, the dungeon, and all other screens. When the player goes to another place, the step of
      // that place begins.
      {.id = start.waitOnScreen,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.chooseGear},
                       {start.screen, start.waitOnScreen},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitInHall,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.openScreen},
                       {start.screen, start.waitOnScreen},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitInRun,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {"BossDefeated", ids.bossFight},  // the hero had lost, but was resurrected and won
                       {start.screen, start.waitOnScreen},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      // Even if the hero has the level, the lesson can't begin here. It waits until the player goes to another place.
      {.id = ids.waitElsewhere,
       .kind = Kind::Waiting,
       .transitions = {{start.screen, start.waitOnScreen},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},

      // The hero has reached the level in the dungeon. A hand points at the button that opens the equipment.
      {.id = ids.leaveRun,
       .control = inventoryButton,
       .transitions = {{"Equipment", beginInEquipment},
                       {InHall, start.openScreen},
                       {InDungeon, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {OtherWindow, ids.leaveOtherScreen}}},
      // Instead, the player has gone to another screen.
      {.id = ids.leaveOtherScreen,
       .transitions = {{start.screen, start.chooseGear},
                       {InHall, start.openScreen},
                       {InDungeon, ids.leaveRun},
                       {OtherWindow, ids.leaveOtherScreen}}},

      // The player fights a boss, and closes the window with the result. Then they are back in the dungeon. If the hero
      // has the level by now, `waitInRun` is over immediately, and `leaveRun` begins.
      FightBoss(ids.bossFight, ids.waitInRun),
  };
}

}  // namespace tutorial

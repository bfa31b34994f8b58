#include "game/tutorial/StartOnGearScreen.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

// Until the hero has reached the level, the player plays freely. Each place has its own waiting step, because the way
// to the lesson depends on the place.
static std::vector<Step> WaitForLevel(const GearScreenStart& start) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = {
      {.id = start.waitOnScreen,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.chooseGear}}},
      {.id = ids.waitInHall,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.openScreen}}},
      {.id = ids.waitInRun,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .resumeAt = ids.resume,
       .transitions = {{LevelReached, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       // The hero had lost the fight, but was resurrected and won. The result is still open.
                       {Opened("BossDefeated"), ids.bossFight}}},
      // On all other screens, the lesson can't begin, whatever the hero's level is.
      {.id = ids.waitElsewhere, .kind = Kind::Waiting},
  };

  // When the player goes to another place, the step of that place begins. If the hero has the level by then,
  // `LevelReached` follows immediately.
  for (Step& step : steps) {
    step.transitions.push_back({Opened(start.screen), start.waitOnScreen});
    step.transitions.push_back({InHall, ids.waitInHall});
    step.transitions.push_back({InDungeon, ids.waitInRun});
    step.transitions.push_back({OtherWindow, ids.waitElsewhere});
  }
  return steps;
}

// The hero has reached the level in the dungeon. A hand points at the button that opens the equipment. But this may
// also be another fight, for example in the arena, which the hero must be able to lose.
static std::vector<Step> LeaveRun(const GearScreenStart& start) {
  const ids::StartIds& ids = start.ids;
  // For sharpening, that is the right screen. For recycling, the player still has to go on to the inventory.
  const StepId afterEquipmentOpened = start.screen == "Equipment" ? start.chooseGear : start.openScreen;
  return {
      {.id = ids.leaveRun,
       .control = inventoryButton,
       .canDie = true,
       .transitions = {{Opened("Equipment"), afterEquipmentOpened},
                       {InHall, start.openScreen},
                       {InDungeon, ids.leaveRun},  // still there
                       {PortalUsed, ids.bossFight},
                       {OtherWindow, ids.leaveOtherScreen}}},
      // Instead, the player has gone to another screen. The tutorial shows nothing there. Or a window has opened during
      // a fight, which goes on afterwards.
      {.id = ids.leaveOtherScreen,
       .canDie = true,
       .transitions = {{Opened(start.screen), start.chooseGear},
                       {InHall, start.openScreen},
                       {InDungeon, ids.leaveRun},
                       {OtherWindow, ids.leaveOtherScreen}}},
  };
}

std::vector<Step> StartOnGearScreen(const GearScreenStart& start) {
  // The player may fight a boss at any time. When they have closed the window with the result, they are back in the
  // dungeon, and wait there again.
  const Step bossFight = FightBoss(start.ids.bossFight, start.ids.waitInRun);
  return Join({WaitForLevel(start), LeaveRun(start), {bossFight}});
}

}  // namespace tutorial

#include "game/tutorial/StartInHall.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

std::vector<Step> StartInHall(const HallStart& start) {
  const ids::StartIds& ids = start.ids;
  return {
      // Until the hero has reached the level, the player plays freely. Each place has its own waiting step: the hall,
      // the dungeon, and all other screens. When the player goes to another place, the step of that place begins.
      {.id = ids.waitInHall,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .transitions = {{LevelReached, start.firstStep},
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      {.id = ids.waitInRun,
       .kind = Kind::Waiting,
       .untilLevel = start.level,
       .resumeAt = ids.resume,
       .transitions = {{LevelReached, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {Opened("BossDefeated"), ids.bossFight},  // the hero had lost, but was resurrected and won
                       {InHall, ids.waitInHall},
                       {InDungeon, ids.waitInRun},
                       {OtherWindow, ids.waitElsewhere}}},
      // Even if the hero has the level, the lesson can't begin here. It waits until the player goes to the hall.
      {.id = ids.waitElsewhere,
       .kind = Kind::Waiting,
       .transitions = {{InHall, ids.waitInHall}, {InDungeon, ids.waitInRun}, {OtherWindow, ids.waitElsewhere}}},

      // The hero has reached the level in the dungeon. A hand points at the way to the hall. But this may also be
      // another fight, for example in the arena, which the hero must be able to lose.
      {.id = ids.leaveRun,
       .control = exitButton,
       .text = start.text,
       .canDie = true,
       .transitions = {{InHall, start.firstStep},
                       {InDungeon, ids.leaveRun},
                       {PortalUsed, ids.bossFight},
                       {OtherWindow, ids.leaveOtherScreen}}},
      // Instead, the player has gone to another screen. Or a window has opened during a fight, which goes on
      // afterwards.
      {.id = ids.leaveOtherScreen,
       .canDie = true,
       .transitions = {{InHall, start.firstStep}, {InDungeon, ids.leaveRun}, {OtherWindow, ids.leaveOtherScreen}}},

      // The player fights a boss, and closes the window with the result. Then they are back in the dungeon. If the hero
      // has the level by now, `waitInRun` is over immediately, and `leaveRun` begins.
      FightBoss(ids.bossFight, ids.waitInRun),
  };
}

}  // namespace tutorial

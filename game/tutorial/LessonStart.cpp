#include "game/tutorial/LessonStart.h"

#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"

namespace tutorial {

using namespace app::actions;
using namespace events;

// Each place has its own waiting step, because the way to the lesson depends on the place. When the player goes to
// another one, the step of that place begins. If the hero has the level by then, `LevelReached` follows immediately.
static std::vector<Step> WaitForLevel(const LessonStart& start) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = {
      {.id = ids.waitInHall, .transitions = {{LevelReached, start.firstStep}}},
      {.id = ids.waitInRun,
       .resumeAt = ids.resume,
       .transitions = {{LevelReached, ids.leaveRun}, {PortalUsed, ids.bossFight}}},
      {.id = ids.waitElsewhere},  // the lesson can't begin here, whatever the hero's level is
  };
  if (!start.screens.empty())
    steps.push_back({.id = ids.waitOnScreen, .transitions = {{LevelReached, start.firstStep}}});

  for (Step& step : steps) {
    step.kind = Kind::Waiting;
    step.untilLevel = start.level;
    for (const std::string_view screen : start.screens) step.transitions.push_back({Opened(screen), ids.waitOnScreen});
    step.transitions.push_back({InHall, ids.waitInHall});
    step.transitions.push_back({InDungeon, ids.waitInRun});
    step.transitions.push_back({OtherWindow, ids.waitElsewhere});
  }
  return steps;
}

// The player may also be in another fight, for example in the arena, which the hero must be able to lose.
std::vector<Step> LeaveRun(const LessonStart& start) {
  const ids::StartIds& ids = start.ids;
  std::vector<Step> steps = {
      {.id = ids.leaveRun, .control = start.wayOut, .text = start.text, .transitions = {{PortalUsed, ids.bossFight}}},
      // The player has gone to another screen. Or a window has opened during a fight, which goes on afterwards.
      {.id = ids.leaveOtherScreen},
  };
  for (Step& step : steps) {
    for (const std::string_view screen : start.screens) step.transitions.push_back({Opened(screen), start.firstStep});
    step.transitions.push_back({InHall, start.firstStep});
    step.transitions.push_back({InDungeon, ids.leaveRun});
    step.transitions.push_back({OtherWindow, ids.leaveOtherScreen});
  }
  steps.push_back(FightBoss(ids.bossFight));
  return steps;
}

std::vector<Step> StartLesson(const LessonStart& start) {
  return Join({{ResumeInHall(start.ids.resume, start.ids.waitInHall)}, WaitForLevel(start), LeaveRun(start)});
}

}  // namespace tutorial

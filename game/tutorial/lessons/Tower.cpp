#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// From level 30, the player clears a floor of the tower. The hero can't die in this fight. This is the last lesson.
std::vector<Step> lessons::Tower() {
  // Waits until the hero has reached the level, and then leads the player to the hall. If they go back to the dungeon
  // during the lesson, `towerStart.waitInRun` leads them to the hall again.
  const std::vector<Step> start = StartLesson({.level = 30, .ids = towerStart, .firstStep = openTower});

  const std::vector<Step> lesson = {
      {.id = openTower,
       .control = "HallScreen/Tower",
       .isDark = true,
       .text = "tower",
       .transitions = {{Opened("Tower"), startTowerFight}, {InDungeon, towerStart.waitInRun}}},
      {.id = startTowerFight,
       .control = "TowerScreen/Content/Buttons/Start",
       .isDark = true,
       .text = "tower_battle",
       .transitions = {{InDungeon, fightTowerBoss}, {Opened("MessageWindowView"), confirmTowerFight}}},
      // The fight ends the run. If this costs the player scrolls, they are asked first. They may stay in the run, or
      // leave the fight later. Both are all right: they know the way now.
      {.id = confirmTowerFight, .transitions = {{InDungeon, fightTowerBoss}, {StayedInRun, rateAfterTower}}},
      {.id = fightTowerBoss, .transitions = {{FightWon, takeTowerReward}, {InHall, rateAfterTower}}},
      // The window with the reward also leads to the next floor.
      {.id = takeTowerReward,
       .resumeAt = resumeAfterEnd,
       .transitions = {{Opened("Tower"), rateAfterTower}, {InHall, rateAfterTower}, {InDungeon, rateAfterTower}}},
      {.id = rateAfterTower,
       .effect = Effect::AskForRating,
       .resumeAt = resumeAfterEnd,
       .transitions = {{Opened("Tower"), tutorialEnded}, {InHall, tutorialEnded}, {InDungeon, tutorialEnded}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial

#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 30, the player clears a floor of the tower. The hero can't die in this fight. This is the last lesson.
std::vector<Step> lessons::Tower() {
  const std::vector<Step> lesson = {
      {.id = openTower,
       .control = "HallScreen/Tower",
       .isDark = true,
       .text = "tower",
       .transitions = {{Opened("Tower"), startTowerFight}}},
      {.id = startTowerFight,
       .control = "TowerScreen/Content/Buttons/Start",
       .isDark = true,
       .text = "tower_battle",
       .transitions = {{InDungeon, fightTowerBoss}}},
      {.id = fightTowerBoss, .transitions = {{FightWon, takeTowerReward}, {InHall, rateGame}}},
      // The window with the reward also leads to the next floor.
      {.id = takeTowerReward,
       .resumeAt = tutorialEnded,
       .transitions = {{Opened("Tower"), rateGame}, {InHall, rateGame}, {InDungeon, rateGame}}},
      {.id = rateGame,
       .effect = Effect::AskForRating,
       .transitions = {{Opened("Tower"), tutorialEnded}, {InHall, tutorialEnded}, {InDungeon, tutorialEnded}}},
  };
  return LessonInHall({.level = 30, .ids = towerStart}, lesson);
}

}  // namespace tutorial

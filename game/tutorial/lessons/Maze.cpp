#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/LessonStart.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// From level 25, the player fights a boss of the maze. The hero can't die in this fight. The next lesson follows
// immediately, and begins with `giveGem`.
std::vector<Step> lessons::Maze() {
  // Waits until the hero has reached the level, and then leads the player to the hall. If they go back to the dungeon
  // during the lesson, `mazeStart.waitInRun` leads them to the hall again.
  const std::vector<Step> start = StartLesson({.level = 25, .ids = mazeStart, .firstStep = openMaze});

  const std::vector<Step> lesson = {
      {.id = openMaze,
       .control = "HallScreen/Maze",
       .isDark = true,
       .transitions = {{Opened("Maze"), startMazeFight}, {InDungeon, mazeStart.waitInRun}}},
      {.id = startMazeFight,
       .control = "MazeScreen/Content/Information/Buttons/Fight",
       .isDark = true,
       .text = "maze_go_battle",
       .transitions = {{InDungeon, fightMazeBoss}, {Opened("MessageWindowView"), confirmMazeFight}}},
      // The fight ends the run. If this costs the player scrolls, they are asked first. They may stay in the run, or
      // leave the fight later. Both are all right: they know the way now.
      {.id = confirmMazeFight, .transitions = {{InDungeon, fightMazeBoss}, {StayedInRun, giveGem}}},
      {.id = fightMazeBoss, .transitions = {{FightWon, takeMazeReward}, {InHall, giveGem}}},
      // The checkpoint is saved together with the reward, which can't be won twice.
      {.id = takeMazeReward,
       .resumeAt = resumeAfterMaze,
       .transitions = {{Opened("Maze"), giveGem}, {InHall, giveGem}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial

#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace events;
using namespace ids;

// From level 25, the player fights a boss of the maze. The hero can't die in this fight. The next lesson follows
// immediately.
std::vector<Step> lessons::Maze() {
  const std::vector<Step> lesson = {
      {.id = openMaze, .control = "HallScreen/Maze", .isDark = true, .transitions = {{Opened("Maze"), startMazeFight}}},
      {.id = startMazeFight,
       .control = "MazeScreen/Content/Information/Buttons/Fight",
       .isDark = true,
       .text = "maze_go_battle",
       .transitions = {{InDungeon, fightMazeBoss}}},
      {.id = fightMazeBoss, .transitions = {{FightWon, takeMazeReward}, {InHall, openGearToUnlock}}},
      // The checkpoint is saved together with the reward, which can't be won twice.
      {.id = takeMazeReward,
       .resumeAt = openGearToUnlock,
       .transitions = {{Opened("Maze"), openGearToUnlock}, {InHall, openGearToUnlock}}},
  };
  return LessonInHall({.level = 25, .ids = mazeStart}, lesson);
}

}  // namespace tutorial

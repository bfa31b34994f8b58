#pragma once

namespace ui {

// What was fought for; which texts and ways on a result offers follows from it.
enum class AfterBattleModes {
  None = 0,
  Blitz = 1,  // nobody fought: a video took the hero past
  Boss = 2,
  Maze = 4,
  Tower = 8,
  Arena = 16,
  Portal = 32,
  MazeBlitz = Maze | Blitz,
  TowerBlitz = Tower | Blitz
};

}  // namespace ui

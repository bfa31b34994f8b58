#pragma once
#include "game/tutorial/CommonSteps.h"

namespace tutorial {

// Two lessons take place on a screen of their own: the player sharpens gear in their equipment, and recycles gear in
// their inventory. `StartAtLevel` leads the player to the hall, where the lesson shows them the way to that screen. But
// if they are already there when the hero reaches the level, the lesson begins right there.
struct LessonScreen {
  std::string_view name;  // of its window
  StepId wait;            // the player is there, but the hero hasn't reached the level yet
  StepId begin;           // the first step of the lesson for players who are already there
};

// Returns the same steps as `StartAtLevel`, extended by those for the screen.
std::vector<Step> StartAtLevelOrOnScreen(const LevelStart& start, const LessonScreen& screen);

}  // namespace tutorial

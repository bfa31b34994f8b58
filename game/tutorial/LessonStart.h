#pragma once
#include "game/tutorial/Controls.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

// Six lessons begin as soon as the hero has reached a certain level, such as level 8 for the shop. Until then, the
// player plays freely. If they are in the dungeon when the hero reaches the level, a hand points at the way to the
// lesson.
struct LessonStart {
  int level = 0;
  ids::StartIds ids;                        // of the steps before the lesson
  StepId firstStep;                         // of the lesson; it can begin in the hall,
  std::vector<std::string_view> screens{};  // and on these screens
  Control wayOut = exitButton;              // leads from the dungeon to one of them
  std::string_view text{};                  // what the moth says while the hand points there
};
std::vector<Step> StartLesson(const LessonStart& start);  // returns the steps before the lesson

// The last of them: the hero has reached the level, but the player isn't where the lesson can begin.
std::vector<Step> LeaveRun(const LessonStart& start);

}  // namespace tutorial

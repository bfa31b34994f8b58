#pragma once
#include "game/tutorial/Controls.h"
#include "game/tutorial/StepIds.h"

// The tutorial is a list of lessons, and a lesson is a list of steps. One step at a time is current. In this one, the
// player learns a skill:
//
//   {.id = learnSkill,
//    // A hand points at the control, everything else is dark and can't be pressed, and the moth explains what to do.
//    .control = learnableSkill,
//    .isDark = true,
//    .text = "unlock_skill_card",
//    // If one of these events happens, the step next to it begins.
//    .transitions = {{SkillLearned, returnWithSkill}, {InDungeon, openSkillsToLearn}}}
//
// The first transition is the usual way on. The others are for players who do something else. `Step.h` explains the
// remaining fields.
//
// A lesson only shows what players wouldn't find on their own. It ends as soon as they have done it. Then they are free
// to look around, and leave when they like.
//
// Other files have tables of what goes with the steps:
//
//   StepIds.h           their names in analytics
//   SavedProgress.cpp   their names in saves
//   SetGates.cpp        the features that they unlock
namespace tutorial {

// Each lesson has its own file in the folder `lessons`, with its steps in the order in which players get to them.
namespace lessons {

// In the first run, before the hall is open
std::vector<Step> SkillLearning();   // from level 2
std::vector<Step> FirstBoss();       // from level 3
std::vector<Step> FirstGear();       // follows immediately
std::vector<Step> SkillUpgrading();  // from level 5
std::vector<Step> FirstObject();     // from level 6

// In the hall
std::vector<Step> Quests();      // from level 7
std::vector<Step> Shop();        // from level 8
std::vector<Step> Sharpening();  // from level 10
std::vector<Step> Recycling();   // from level 15
std::vector<Step> Crafting();    // follows immediately
std::vector<Step> Maze();        // from level 25
std::vector<Step> Socketing();   // follows immediately
std::vector<Step> Tower();       // from level 30

}  // namespace lessons

// A lesson in the hall begins with two more steps. It waits until the hero has reached the level. If the player is in
// the dungeon, a hand then points at the way out. Players who go back there or to the hall begin the lesson again.
struct LessonStart {
  int level = 0;
  ids::StartIds ids;
  Control wayOut = exitButton;  // leads to the hall, or to the equipment
  std::string_view text{};      // what the moth says while the hand points there
};
std::vector<Step> LessonInHall(const LessonStart& start, std::vector<Step> lesson);

// All lessons, and the steps before and after them
std::vector<Step> AllSteps();

}  // namespace tutorial

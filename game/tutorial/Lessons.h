#pragma once
#include "game/tutorial/Step.h"

// The tutorial is a list of lessons, and a lesson is a list of steps. One step at a time is current. In this one, the
// player selects the skill that they have just learned:
//
//   {.id = chooseSkill,
//    // If the player has already equipped it, this step never begins. The lesson goes on with `endLearning` instead.
//    .skip = Skip{.when = HasEquippedAllSkills, .to = endLearning},
//    // A hand points at the control, everything else is dark and can't be pressed, and the moth explains what to do.
//    .control = unequippedSkill,
//    .isDark = true,
//    .text = "click_skill_card",
//    // If one of these events happens, the step next to it begins.
//    .transitions = {{Opened("SkillInfo"), equipSkill}, {SlotChosen, endLearning}, {InDungeon, openSkillsToEquip}}}
//
// The first transition is the usual way on. The others are for players who do something else. `Step.h` explains the
// remaining fields.
//
// Other files have tables of what goes with the steps:
//
//   StepIds.h            their names in saves and analytics
//   SetGates.cpp         the features that they unlock
//   ExpectedEvents.cpp   what else players may do during a step
namespace tutorial {

// Each lesson has its own file in the folder `lessons`. Its steps are in the order in which players usually get to
// them. Those for players who do something else come later.
namespace lessons {

// In the first run, before the hall is open
std::vector<Step> SkillLearning();   // from level 2
std::vector<Step> SkillEquipping();  // follows immediately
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

// All lessons, and the steps before, between and after them
std::vector<Step> AllSteps();

}  // namespace tutorial

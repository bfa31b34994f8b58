#pragma once
#include "game/tutorial/Step.h"

// The tutorial is a list of lessons, and a lesson is a list of steps. One step at a time is current. In this one, the
// player selects the skill that they have just learned:
//
//   {.id = chooseSkill,
//    // If the player has already equipped it, this step never begins. The lesson goes on with `endLearning` instead.
//    .skip = Skip{.when = HasEquippedAllSkills, .to = endLearning},
//    // If the player quits from now on, the next session starts with this step.
//    .resumeAt = resumeEquippingSkill,
//    // A hand points at the control, everything else is dark and can't be pressed, and the moth explains what to do.
//    .control = unequippedSkill,
//    .isDark = true,
//    .text = "click_skill_card",
//    // If one of these events happens, the step next to it begins. When a window opens, its name is the event.
//    .transitions = {{"SkillInfo", equipSkill}, {SlotChosen, endLearning}, {InDungeon, openSkillsToEquip}}}
//
// `Step.h` explains the remaining fields, and `StepIds.h` lists all steps. `GateRange.cpp` lists the features that they
// unlock.
namespace tutorial {

std::vector<Step> FirstLessons();  // up to level 6: they take place in the first run, before the hall is unlocked
std::vector<Step> HallLessons();   // from level 7: each starts in the hall

// All lessons, and the steps before, between and after them
std::vector<Step> AllSteps();

}  // namespace tutorial

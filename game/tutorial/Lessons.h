#pragma once
#include <initializer_list>

#include "game/tutorial/Step.h"

// The tutorial is a list of lessons, and a lesson is a list of steps. One step at a time is current. In this one, the
// player selects the skill that they have just learned:
//
//   {.id = 250,
//    .name = chooseSkill,
//    // If the player has already equipped it, this step never begins. The lesson goes on with `skipTo` instead.
//    .skipIf = HasEquippedAllSkills,
//    .skipTo = endLearning,
//    // If the player quits from now on, the next session starts with this step.
//    .resumeAt = resumeEquippingSkill,
//    // A hand points at the control, everything else is dark and can't be pressed, and the moth explains what to do.
//    .control = unequippedSkill,
//    .isDark = true,
//    .text = "click_skill_card",
//    // If one of these events happens, the step next to it begins. When a window opens, its name is the event.
//    .transitions = {{SlotChosen, endLearning}, {"SkillInfo", equipSkill}, {inDungeon, openSkillsToEquip}},
//    // These may happen meanwhile. They change nothing.
//    .ignores = {"Skills", ElementChosen, SkillUpgraded}}
//
// `Step.h` explains the remaining fields. `GateRange.cpp` lists the features that the steps unlock.
//
// Saves and analytics know the steps by their names and ids, so both must stay, even if they are misspelt or out of
// order.
namespace tutorial {

std::vector<Step> FirstLessons();  // up to level 6: they take place in the first run, before the hall is unlocked
std::vector<Step> HallLessons();   // from level 7: each starts in the hall

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

// All lessons, and the steps before, between and after them. Throws if one of them leads to a step that doesn't exist.
std::vector<Step> AllSteps();

}  // namespace tutorial

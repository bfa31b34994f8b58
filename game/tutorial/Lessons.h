#pragma once
#include <initializer_list>

#include "game/tutorial/Step.h"

// The tutorial is a list of lessons, and a lesson is a list of steps. One step at a time is current. In this one, the
// player selects the skill that they have just learned:
//
//   {.id = 250,
//    .name = "SkillUnlocking.PressSkillCardButton",
//    // If the player has already equipped it, this step never begins. The lesson goes on with `skipTo` instead.
//    .skipIf = HasEquippedAllSkills,
//    .skipTo = "SkillUnlocking.Summary",
//    // If the player quits from now on, the next session starts with this step.
//    .resumeAt = "Loading.PressEquipmentButtonForSkillEquip",
//    // A hand points at the control, everything else is dark and can't be pressed, and the moth explains what to do.
//    .control = unequippedSkill,
//    .isDark = true,
//    .text = "click_skill_card",
//    // If one of these events happens, the step next to it begins. When a window opens, its name is the event.
//    .transitions = {{SlotChosen, "SkillUnlocking.Summary"},
//                    {"SkillInfo", "SkillUnlocking.PressEquipButton"},
//                    {"Ingame", "SkillUnlocking.PressEquipmentButtonForEquip"}},
//    // These may happen meanwhile. They change nothing.
//    .ignores = {"Skills", ElementChosen, SkillUpgraded}}
//
// "MainMenu" is the event that the player comes to the hall, and "Ingame" that they come to the dungeon. `Step.h`
// explains the remaining fields. `GateRange.cpp` lists the features that the steps unlock.
//
// Some names are misspelt, and some ids are out of order. Saves and analytics rely on both, so they must stay.
namespace tutorial {

std::vector<Step> FirstLessons();  // up to level 6: they take place in the first run, before the hall is unlocked
std::vector<Step> HallLessons();   // from level 7: each starts in the hall

std::vector<Step> Join(std::initializer_list<std::vector<Step>> lists);  // one after another

// All lessons, and the steps before, between and after them. Throws if one of them leads to a step that doesn't exist.
std::vector<Step> AllSteps();

}  // namespace tutorial

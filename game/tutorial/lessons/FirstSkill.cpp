#include "game/app/PlayerActions.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

// From level 2, the player learns a skill, and then equips it. They can't change their gear yet, so the inventory
// button leads directly to the skills.
std::vector<Step> lessons::FirstSkill() {
  return {
      {.id = waitForLevel2, .kind = Kind::Waiting, .untilLevel = 2, .transitions = {{LevelReached, openSkillsToLearn}}},

      // Learn a skill: the first one on the tab "Air". Players who have already learned one go on with `chooseSkill`.
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{InventoryPressed, chooseTabToLearn}}},
      {.id = chooseTabToLearn,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{ElementChosen, learnSkill, CanLearnFirst},
                       {"Skills", learnSkill, CanLearnFirst},  // the screen has opened with the right tab
                       {SkillLearned, chooseSkill},
                       {"SkillInfo", closeSkillInfo},
                       {InDungeon, openSkillsToLearn}}},
      {.id = learnSkill,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {ElementChosen, chooseTabToLearn, CannotLearnFirst},
                       {"SkillInfo", learnSkillInInfo, CanLearnShown},
                       {"SkillInfo", closeSkillInfo},
                       {InDungeon, openSkillsToLearn}}},

      // Equip it
      {.id = chooseSkill,
       .skip = Skip{.when = HasEquippedAllSkills, .to = endLearning},
       .control = unequippedSkill,
       .isDark = true,
       .text = "click_skill_card",
       .transitions = {{"SkillInfo", equipSkill}, {SlotChosen, endLearning}, {InDungeon, openSkillsToEquip}}},
      {.id = equipSkill,
       .control = "SkillInfoView/Content/Buttons/Select",
       .isDark = true,
       .transitions = {{SlotChoiceStarted, chooseSkillSlot},
                       {SlotChosen, endLearning},
                       {"SkillInfo closed", chooseSkill},
                       {InDungeon, openSkillsToEquip}}},
      {.id = chooseSkillSlot,
       .control = freeSlot,
       .transitions = {{SlotChosen, endLearning}, {SlotChoiceCancelled, chooseSkill}}},
      {.id = endLearning,
       .kind = Kind::Summary,
       .text = "skill_unlocking_summary",
       .transitions = {{InDungeon, waitForLevel3}}},

      // Instead of learning the skill in the list, the player has opened its window. They can learn it there as well.
      {.id = learnSkillInInfo,
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {"SkillInfo closed", learnSkill}, {InDungeon, openSkillsToLearn}}},
      // The player has opened the window of another skill. They may close it, equip that skill, or even learn it.
      {.id = closeSkillInfo,
       .kind = Kind::Detour,
       .transitions = {{"SkillInfo closed", interruptedStep},
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       {SkillLearned, equipSkill}}},
      // The player has left without equipping the new skill.
      {.id = openSkillsToEquip, .control = inventoryButton, .transitions = {{InventoryPressed, chooseSkill}}},
  };
}

}  // namespace tutorial

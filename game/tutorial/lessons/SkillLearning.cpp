#include "game/app/PlayerActions.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

// From level 2, the player learns a skill: the first one on the tab "Air". In the next lesson, they equip it. That
// lesson begins with `chooseSkill` in the list of skills, or with `equipSkill` if the skill's window is already open.
std::vector<Step> lessons::SkillLearning() {
  // Players may have learned a skill while the tutorial was switched off. They only need the next lesson.
  const Skip ifHasUnequippedSkill{.when = HasUnequippedSkill, .to = chooseSkill};

  return {
      {.id = waitForLevel2, .kind = Kind::Waiting, .untilLevel = 2, .transitions = {{LevelReached, openSkillsToLearn}}},
      // The player can't change their gear yet, so the inventory button leads directly to the skills.
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{InventoryPressed, chooseTabToLearn}}},
      // A hand points at the tab, unless the screen has opened with it.
      {.id = chooseTabToLearn,
       .skip = ifHasUnequippedSkill,
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{Opened("Skills"), learnSkill, CanLearnFirstSkill},
                       {TabChosen, learnSkill, CanLearnFirstSkill},
                       {SkillLearned, chooseSkill},  // another one
                       {Opened("SkillInfo"), closeSkillInfo},
                       {InDungeon, openSkillsToLearn}}},
      {.id = learnSkill,
       .skip = ifHasUnequippedSkill,
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {TabChosen, chooseTabToLearn, CannotLearnFirstSkill},
                       {Opened("SkillInfo"), learnSkillInInfo, CanLearnShownSkill},
                       {Opened("SkillInfo"), closeSkillInfo},  // otherwise
                       {InDungeon, openSkillsToLearn}}},

      // Instead of learning the skill in the list, the player has opened its window. They can learn it there as well.
      {.id = learnSkillInInfo,
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {Closed("SkillInfo"), learnSkill}, {InDungeon, openSkillsToLearn}}},
      // The player has opened the window of another skill. When they are done with it, the interrupted step goes on.
      {.id = closeSkillInfo,
       .kind = Kind::Detour,
       .transitions = {{Closed("SkillInfo"), interruptedStep},
                       // They equip a skill that they had before. That takes until they have chosen a slot for it, or
                       // cancelled the choice.
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       // They learn this skill instead of the other one.
                       {SkillLearned, equipSkill}}},
  };
}

}  // namespace tutorial

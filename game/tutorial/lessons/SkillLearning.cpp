#include "game/app/PlayerActions.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

// From level 2, the player learns a skill: the first one on the tab "Air". In the next lesson, they equip it.
std::vector<Step> lessons::SkillLearning() {
  // Players may have learned a skill while the tutorial was switched off. They go on with the next lesson.
  const Skip ifLearned{.when = HasUnequippedSkill, .to = chooseSkill};

  return {
      {.id = waitForLevel2, .kind = Kind::Waiting, .untilLevel = 2, .transitions = {{LevelReached, openSkillsToLearn}}},
      // The player can't change their gear yet, so the inventory button leads directly to the skills.
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{InventoryPressed, chooseTabToLearn}}},
      {.id = chooseTabToLearn,
       .skip = ifLearned,
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{TabChosen, learnSkill, CanLearnFirstSkill},
                       {Opened("Skills"), learnSkill, CanLearnFirstSkill},  // the screen has opened with the right tab
                       {SkillLearned, chooseSkill},
                       {Opened("SkillInfo"), closeSkillInfo},
                       {InDungeon, openSkillsToLearn}}},
      {.id = learnSkill,
       .skip = ifLearned,
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {TabChosen, chooseTabToLearn, CannotLearnFirstSkill},
                       {Opened("SkillInfo"), learnSkillInInfo, CanLearnShownSkill},
                       {Opened("SkillInfo"), closeSkillInfo},  // of a skill that they can't learn
                       {InDungeon, openSkillsToLearn}}},

      // Instead of learning the skill in the list, the player has opened its window. They can learn it there as well.
      // Then the window is already open, and they go on with the button that equips the skill.
      {.id = learnSkillInInfo,
       .control = "SkillInfoView/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {Closed("SkillInfo"), learnSkill}, {InDungeon, openSkillsToLearn}}},
      // The player has opened the window of another skill. They may just close it, equip a skill that they had before,
      // or learn this one instead.
      {.id = closeSkillInfo,
       .kind = Kind::Detour,
       .transitions = {{Closed("SkillInfo"), interruptedStep},
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       {SkillLearned, equipSkill}}},
  };
}

}  // namespace tutorial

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
  // While the tutorial was switched off, players may have learned a skill without equipping it. They only need the next
  // lesson.
  const Skip ifHasUnequippedSkill{.when = HasUnequippedSkill, .to = chooseSkill};

  return {
      {.id = waitForLevel2,
       .kind = Kind::Waiting,
       .untilLevel = 2,
       .resumeAt = resumeLearning,
       .transitions = {{LevelReached, openSkillsToLearn}}},
      // The player can't change their gear yet, so the inventory button leads directly to the skills. Whenever they go
      // back to the dungeon without having learned one, this step begins again.
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{InventoryPressed, chooseTabToLearn}}},
      // A hand points at the tab until the player can learn the first skill in the list. The screen may already open
      // with this tab.
      {.id = chooseTabToLearn,
       .skip = ifHasUnequippedSkill,
       .control = "Tabs/Air",
       .text = "select_skill_school_to_upgrate",
       .transitions = {{.event = Opened("Skills"), .to = learnSkill, .when = CanLearnFirstSkill},
                       {.event = TabChosen, .to = learnSkill, .when = CanLearnFirstSkill},
                       {SkillLearned, chooseSkill},  // another one
                       {Opened("SkillInfo"), viewOtherSkill},
                       {InDungeon, openSkillsToLearn}}},
      // Then the hand points at that skill.
      {.id = learnSkill,
       .skip = ifHasUnequippedSkill,
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, chooseSkill},
                       {.event = TabChosen, .to = chooseTabToLearn, .when = CannotLearnFirstSkill},
                       {.event = Opened("SkillInfo"), .to = learnSkillInInfo, .when = CanLearnShownSkill},
                       {Opened("SkillInfo"), viewOtherSkill},  // otherwise
                       {InDungeon, openSkillsToLearn}}},

      // Instead of learning the skill in the list, the player has opened its window. They can learn it there as well.
      // Then the next lesson goes on in this window.
      {.id = learnSkillInInfo,
       .control = "SkillInfoWindow/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {Closed("SkillInfo"), learnSkill}}},
      // The player looks at another skill. When they are back at the list, the interrupted step goes on.
      {.id = viewOtherSkill,
       .kind = Kind::Detour,
       .transitions = {{Closed("SkillInfo"), interruptedStep},
                       // They have moved the skill to another slot instead, or cancelled that.
                       {SlotChosen, interruptedStep},
                       {SlotChoiceCancelled, interruptedStep},
                       // They have learned this skill instead of the first one.
                       {SkillLearned, equipSkill}}},
  };
}

}  // namespace tutorial

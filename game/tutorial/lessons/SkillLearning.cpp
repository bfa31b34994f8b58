#include "game/app/PlayerActions.h"
#include "game/tutorial/CommonSteps.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Lessons.h"
#include "game/tutorial/StepIds.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;
using enum Condition;

// From level 2, the player learns a skill: the first one on the tab "Earth", which can stop a heavy blow. In the next
// lesson, they equip it.
std::vector<Step> lessons::SkillLearning() {
  // In the list of skills, a hand points at the first one or, if the player can't learn that, at the tab "Earth".
  // Either way, the player can do the same.
  const std::vector<Transition> inSkillList = {
      {SkillLearned, chooseSkill},
      {TabChosen, learnSkill},  // or `chooseTabToLearn`, if they can't learn the first skill there
      {.event = Opened("SkillInfo"), .to = learnSkillInInfo, .when = CanLearnShownSkill},
      {Opened("SkillInfo"), viewOtherSkill},  // otherwise
      {InDungeon, openSkillsToLearn},
  };

  return {
      ResumeInDungeon(resumeLearning, waitForLevel2),
      {.id = waitForLevel2,
       .kind = Kind::Waiting,
       .untilLevel = 2,
       .resumeAt = resumeLearning,
       .transitions = {{LevelReached, openSkillsToLearn}}},
      // The player can't change their gear yet, so the inventory button leads directly to the skills. Whenever they go
      // back to the dungeon without having learned one, this step begins again.
      {.id = openSkillsToLearn, .control = inventoryButton, .transitions = {{Opened("Skills"), learnSkill}}},
      {.id = learnSkill,
       .skip = Skip{.when = CannotLearnFirstSkill, .to = chooseTabToLearn},
       .control = firstSkill,
       .text = "unlock_skill_card",
       .transitions = inSkillList},
      // While the tutorial was switched off, players may have learned a skill without equipping it. They only need the
      // next lesson.
      {.id = chooseTabToLearn,
       .skip = Skip{.when = HasUnequippedSkill, .to = chooseSkill},
       .control = "Tabs/Earth",
       .text = "select_skill_school_to_upgrate",
       .transitions = inSkillList},

      // Instead of learning the skill in the list, the player has opened its window. They can learn it there as well.
      // Then the next lesson goes on in this window.
      {.id = learnSkillInInfo,
       .control = "SkillInfoWindow/Content/Buttons/Purchase",
       .transitions = {{SkillLearned, equipSkill}, {Closed("SkillInfo"), learnSkill}}},
      // The player looks at another skill. When they are back at the list, the interrupted step goes on.
      {.id = viewOtherSkill,
       .kind = Kind::Detour,
       .transitions = {{Closed("SkillInfo"), interruptedStep},
                       {SkillLearned, equipSkill}}},  // this skill instead of the first one
  };
}

}  // namespace tutorial

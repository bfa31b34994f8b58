#include "game/app/PlayerActions.h"
#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// From level 2, the player learns a skill that can stop a heavy blow. Like every new skill, it gets a free button.
std::vector<Step> lessons::SkillLearning() {
  return {
      {.id = waitForLevel2,
       .untilLevel = 2,
       .resumeAt = waitForLevel2,
       .transitions = {{LevelReached, openSkillsToLearn}}},
      // The player can't change their gear yet, so the inventory button leads directly to the skills. They may already
      // have learned a skill while the tutorial was switched off.
      {.id = openSkillsToLearn,
       .skip = Skip{.when = Condition::CannotLearnSkill, .to = waitForLevel3},
       .control = inventoryButton,
       .transitions = {{Opened("Skills"), learnSkill}}},
      {.id = learnSkill,
       .control = learnableSkill,
       .isDark = true,
       .text = "unlock_skill_card",
       .transitions = {{SkillLearned, returnWithSkill}, {InDungeon, openSkillsToLearn}}},
      // It's the first screen that the player has seen, so they learn how to leave it.
      {.id = returnWithSkill,
       .control = "ScreenFrame/Corner",
       .text = "skill_unlocking_summary",
       .resumeAt = waitForLevel3,
       .transitions = {{InDungeon, waitForLevel3}}},
  };
}

}  // namespace tutorial

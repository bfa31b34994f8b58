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

// Right after the player has learned a skill, they equip it.
std::vector<Step> lessons::SkillEquipping() {
  return {
      ResumeInDungeon(resumeEquippingSkill, openSkillsToEquip),
      // The player presses the skill in the list,
      {.id = chooseSkill,
       .skip = Skip{.when = HasEquippedAllSkills, .to = endLearning},
       .control = unequippedSkill,
       .isDark = true,
       .text = "click_skill_card",
       .resumeAt = resumeEquippingSkill,
       .transitions = {{Opened("SkillInfo"), equipSkill},
                       {Opened("SlotChoice"), chooseSkillSlot},
                       {SlotChosen, endLearning},  // they have dragged the skill into a slot
                       {InDungeon, openSkillsToEquip}}},
      // then a button in its window,
      {.id = equipSkill,
       .control = "SkillInfoWindow/Content/Buttons/Select",
       .isDark = true,
       .resumeAt = resumeEquippingSkill,
       .transitions = {{Closed("SkillInfo"), chooseSkill}, {InDungeon, openSkillsToEquip}}},
      // and then a slot.
      {.id = chooseSkillSlot,
       .control = {freeSlot, Hand::LowerLeft},  // leaves the keys of the slots visible
       .transitions = {{SlotChosen, endLearning}, {SlotChoiceCancelled, chooseSkill}}},
      {.id = endLearning,
       .kind = Kind::Summary,
       .text = "skill_unlocking_summary",
       .resumeAt = resumeBeforeBoss,
       .transitions = {{InDungeon, waitForLevel3}}},

      // The player is in the dungeon again, but hasn't equipped the skill yet.
      {.id = openSkillsToEquip, .control = inventoryButton, .transitions = {{Opened("Skills"), chooseSkill}}},
  };
}

}  // namespace tutorial

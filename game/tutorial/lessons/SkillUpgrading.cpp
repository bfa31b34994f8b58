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

// From level 5, the player upgrades a skill. They get the gold for it in advance.
std::vector<Step> lessons::SkillUpgrading() {
  // Players may upgrade a skill before the tutorial asks them to, for example when they learn their first one. Then
  // they go on with the next lesson.
  const Skip ifUpgraded{.when = HasUpgradedSkill, .to = waitForLevel6};

  const std::vector<Step> start = {
      ResumeInDungeon(resumeUpgrading, waitForLevel5),
      {.id = giveGoldToUpgrade,
       .skip = ifUpgraded,
       .effect = Effect::GiveSkillGold,
       .resumeAt = resumeUpgrading,
       .transitions = {{Immediately, waitForLevel5}}},
      // Until the hero has reached the level, the player plays freely. They may look at their gear, or fight a boss.
      {.id = waitForLevel5,
       .kind = Kind::Waiting,
       .untilLevel = 5,
       .transitions = {{LevelReached, openGearToUpgrade},
                       {Opened("Equipment"), waitForLevel5Elsewhere},
                       {PortalUsed, bossFightBeforeUpgrading}}},
      // In the equipment, the lesson can't begin, even if the hero has the level. It waits until the player is back in
      // the dungeon.
      {.id = waitForLevel5Elsewhere, .kind = Kind::Waiting, .transitions = {{InDungeon, waitForLevel5}}},
      FightBoss(bossFightBeforeUpgrading),

      // The hero has reached the level. A hand points at the inventory button, which opens the equipment.
      {.id = openGearToUpgrade,
       .skip = ifUpgraded,
       .control = inventoryButton,
       .transitions = {{Opened("Equipment"), openSkillsToUpgrade}, {PortalUsed, bossFightBeforeUpgrading}}},
      // From there, the tutorial itself opens the skills. The player can't use the button for that before the end of
      // this lesson.
      {.id = openSkillsToUpgrade,
       .effect = Effect::OpenSkills,
       .transitions = {{Opened("Skills"), upgradeSkill}, {InDungeon, openGearToUpgrade}}},
  };

  // In the list of skills, a hand points at a skill or, if the player can't upgrade that one, at a tab. Either way, the
  // player can do the same.
  const std::vector<Transition> inSkillList = {
      {SkillUpgraded, endUpgrading},
      {TabChosen, upgradeSkill},  // or `chooseTabToUpgrade`, if they can't upgrade the first skill there
      {Opened("SkillInfo"), upgradeSkillInInfo},
      {InDungeon, openGearToUpgrade},
  };
  const std::vector<Step> lesson = {
      // The first skill on the selected tab
      {.id = upgradeSkill,
       .skip = Skip{.when = CannotUpgradeFirstSkill, .to = chooseTabToUpgrade},
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = inSkillList},
      // Otherwise, a tab with a skill that the player can upgrade. There may be none if they have already upgraded one.
      {.id = chooseTabToUpgrade, .skip = ifUpgraded, .control = upgradableTab, .transitions = inSkillList},
      // The player has opened the window of a skill. The tutorial shows nothing there, but they can upgrade the skill
      // as well. If they equip it or just close the window, they are back at the list.
      {.id = upgradeSkillInInfo, .transitions = {{SkillUpgraded, endUpgrading}, {Closed("SkillInfo"), upgradeSkill}}},
      {.id = endUpgrading,
       .kind = Kind::Summary,
       .text = "upgrading_skill_summary",
       .resumeAt = resumeBeforeObject,
       .transitions = {{InDungeon, waitForLevel6}}},
  };
  return Join({start, lesson});
}

}  // namespace tutorial

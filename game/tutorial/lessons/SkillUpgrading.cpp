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
  // When the hero has lost a boss fight, the player can get to their skills without the tutorial. If they have upgraded
  // one there, they skip the rest of the lesson.
  const Skip ifUpgraded{.when = HasUpgradedSkill, .to = waitForLevel6};

  return {
      {.id = giveGoldToUpgrade,
       .skip = ifUpgraded,
       .effect = Effect::GiveSkillGold,
       .transitions = {{Immediately, waitForLevel5}}},
      {.id = waitForLevel5,
       .kind = Kind::Waiting,
       .untilLevel = 5,
       .transitions = {{LevelReached, openGearToUpgrade},
                       {"Equipment", waitForLevel5Elsewhere},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},  // the hero had lost, but was resurrected and won

      // The inventory button leads to the equipment. From there, the tutorial itself opens the skills, because the
      // button for that is locked until the end of this lesson.
      {.id = openGearToUpgrade,
       .skip = ifUpgraded,
       .control = inventoryButton,
       .transitions = {{"Equipment", openSkillsToUpgrade},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},
      {.id = openSkillsToUpgrade,
       .effect = Effect::OpenSkills,
       .transitions = {{"Skills", upgradeSkill}, {InDungeon, openGearToUpgrade}}},

      // The player upgrades the first skill on the selected tab. If that isn't possible, they choose another tab first.
      {.id = upgradeSkill,
       .skip = Skip{.when = CannotUpgradeFirstSkill, .to = chooseTabToUpgrade},
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, endUpgrading},
                       {TabChosen, chooseTabToUpgrade, CannotUpgradeFirstSkill},
                       {"SkillInfo", upgradeSkillInInfo},
                       {InDungeon, openGearToUpgrade}}},
      {.id = chooseTabToUpgrade,
       .skip = ifUpgraded,
       .control = upgradableTab,
       .transitions = {{TabChosen, upgradeSkill},
                       {SkillUpgraded, endUpgrading},
                       {"SkillInfo", upgradeSkillInInfo},
                       {InDungeon, openGearToUpgrade}}},
      {.id = endUpgrading,
       .kind = Kind::Summary,
       .text = "upgrading_skill_summary",
       .transitions = {{InDungeon, waitForLevel6}}},

      // Before the lesson, the player looks at their gear, or fights a boss.
      {.id = waitForLevel5Elsewhere, .kind = Kind::Waiting, .transitions = {{InDungeon, waitForLevel5}}},
      FightBoss(fightBeforeUpgrading, waitForLevel5),
      // Instead of upgrading a skill in the list, the player has opened its window. They can upgrade it there as well.
      // If they equip it or just close the window, they are back at the list.
      {.id = upgradeSkillInInfo,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {"SkillInfo closed", upgradeSkill},
                       {SlotChosen, upgradeSkill},
                       {SlotChoiceCancelled, upgradeSkill}}},
  };
}

}  // namespace tutorial

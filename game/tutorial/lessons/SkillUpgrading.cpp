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

// From level 5, the player upgrades a skill. They get the gold for it in advance. Players who have already upgraded one
// skip the lesson, and go on with `waitForLevel6`.
std::vector<Step> lessons::SkillUpgrading() {
  return {
      {.id = giveGoldToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .effect = Effect::GiveSkillGold,
       .transitions = {{Immediately, waitForLevel5}}},
      {.id = waitForLevel5,
       .kind = Kind::Waiting,
       .untilLevel = 5,
       .transitions = {{LevelReached, openGearToUpgrade},
                       {"Equipment", waitForLevel5Elsewhere},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},

      // The inventory button opens the equipment. The button that leads on to the skills is still locked, so the
      // tutorial opens them.
      {.id = openGearToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .control = inventoryButton,
       .transitions = {{"Equipment", openSkillsToUpgrade},
                       {PortalUsed, fightBeforeUpgrading},
                       {"BossDefeated", fightBeforeUpgrading}}},
      {.id = openSkillsToUpgrade,
       .effect = Effect::OpenSkills,
       .transitions = {{"Skills", upgradeSkill}, {InDungeon, openGearToUpgrade}}},

      // Upgrade the first skill on the selected tab. If that isn't possible, the player chooses another tab first.
      {.id = upgradeSkill,
       .skip = Skip{.when = CannotUpgradeFirst, .to = chooseTabToUpgrade},
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, endUpgrading},
                       {ElementChosen, chooseTabToUpgrade, CannotUpgradeFirst},
                       {"SkillInfo", upgradeSkillInInfo},
                       {InDungeon, openGearToUpgrade}}},
      {.id = chooseTabToUpgrade,
       .skip = Skip{.when = HasUpgradedSkill, .to = waitForLevel6},
       .control = upgradableTab,
       .transitions = {{ElementChosen, upgradeSkill},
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

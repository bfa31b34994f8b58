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
  // Players may upgrade a skill before the tutorial asks them to. For example, the window after a lost boss fight has a
  // button that leads to the skills. Then they skip the rest of the lesson.
  const Skip ifUpgraded{.when = HasUpgradedSkill, .to = waitForLevel6};

  return {
      {.id = giveGoldToUpgrade,
       .skip = ifUpgraded,
       .effect = Effect::GiveSkillGold,
       .transitions = {{Immediately, waitForLevel5}}},

      // Until the hero has reached the level, the player plays freely. They may look at their gear, or fight a boss.
      {.id = waitForLevel5,
       .kind = Kind::Waiting,
       .untilLevel = 5,
       .transitions = {{LevelReached, openGearToUpgrade},
                       {Opened("Equipment"), waitForLevel5Elsewhere},
                       {PortalUsed, fightBeforeUpgrading},
                       {Opened("BossDefeated"),
                        fightBeforeUpgrading}}},  // the hero had lost, but was resurrected and won
      {.id = waitForLevel5Elsewhere, .kind = Kind::Waiting, .transitions = {{InDungeon, waitForLevel5}}},
      FightBoss(fightBeforeUpgrading, waitForLevel5),

      // A hand points at the inventory button, which opens the equipment. From there, the tutorial itself goes on to
      // the skills, because the player can't use the button for that before the end of this lesson.
      {.id = openGearToUpgrade,
       .skip = ifUpgraded,
       .control = inventoryButton,
       .transitions = {{Opened("Equipment"), openSkillsToUpgrade},
                       {PortalUsed, fightBeforeUpgrading},
                       {Opened("BossDefeated"),
                        fightBeforeUpgrading}}},  // the hero had lost, but was resurrected and won
      {.id = openSkillsToUpgrade,
       .effect = Effect::OpenSkills,
       .transitions = {{Opened("Skills"), upgradeSkill}, {InDungeon, openGearToUpgrade}}},

      // A hand points at the first skill on the selected tab. If the player can't upgrade that one, it points at
      // another tab instead. Whenever they choose a tab, this is checked again.
      {.id = upgradeSkill,
       .skip = Skip{.when = CannotUpgradeFirstSkill, .to = chooseTabToUpgrade},
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, endUpgrading},
                       {TabChosen, upgradeSkill},
                       {Opened("SkillInfo"), upgradeSkillInInfo},
                       {InDungeon, openGearToUpgrade}}},
      {.id = chooseTabToUpgrade,
       .skip = ifUpgraded,
       .control = upgradableTab,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {TabChosen, upgradeSkill},
                       {Opened("SkillInfo"), upgradeSkillInInfo},
                       {InDungeon, openGearToUpgrade}}},
      // The player has opened the window of a skill. The tutorial shows nothing there, but they can upgrade the skill
      // as well. If they equip it or just close the window, they are back at the list.
      {.id = upgradeSkillInInfo,
       .transitions = {{SkillUpgraded, endUpgrading},
                       {Closed("SkillInfo"), upgradeSkill},
                       {SlotChosen, upgradeSkill},
                       {SlotChoiceCancelled, upgradeSkill}}},

      {.id = endUpgrading,
       .kind = Kind::Summary,
       .text = "upgrading_skill_summary",
       .transitions = {{InDungeon, waitForLevel6}}},
  };
}

}  // namespace tutorial

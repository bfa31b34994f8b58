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
  // button that leads to the skills. Then they go on with the next lesson.
  const Skip ifUpgraded{.when = HasUpgradedSkill, .to = waitForLevel6};

  // The hero had lost a boss fight, but was resurrected and won. The player still has to close the window with the
  // result, and `fightBeforeUpgrading` waits for that.
  const Transition wonAfterResurrection{Opened("BossDefeated"), fightBeforeUpgrading};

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
                       wonAfterResurrection}},
      {.id = waitForLevel5Elsewhere, .kind = Kind::Waiting, .transitions = {{InDungeon, waitForLevel5}}},
      FightBoss(fightBeforeUpgrading, waitForLevel5),  // afterwards, the player waits again

      // A hand points at the inventory button, which opens the equipment.
      {.id = openGearToUpgrade,
       .skip = ifUpgraded,
       .control = inventoryButton,
       .transitions = {{Opened("Equipment"), openSkillsToUpgrade},
                       {PortalUsed, fightBeforeUpgrading},
                       wonAfterResurrection}},
      // The tutorial itself goes on from there to the skills. The player can't use the button for that before the end
      // of this lesson.
      {.id = openSkillsToUpgrade,
       .effect = Effect::OpenSkills,
       .transitions = {{Opened("Skills"), upgradeSkill}, {InDungeon, openGearToUpgrade}}},

      // A hand points at the first skill on the selected tab. If the player can't upgrade that one, the next step
      // begins instead. Whenever they choose a tab, this is checked again.
      {.id = upgradeSkill,
       .skip = Skip{.when = CannotUpgradeFirstSkill, .to = chooseTabToUpgrade},
       .control = firstSkill,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, endUpgrading},
                       {TabChosen, upgradeSkill},
                       {Opened("SkillInfo"), upgradeSkillInInfo},
                       {InDungeon, openGearToUpgrade}}},
      // The hand points at a tab with a skill that the player can upgrade. If they have already upgraded one, there may
      // be no such tab. So the lesson is over.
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

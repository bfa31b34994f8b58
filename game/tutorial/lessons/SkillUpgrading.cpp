#include "game/app/PlayerActions.h"
#include "game/tutorial/Lessons.h"

namespace tutorial {

using namespace app::actions;
using namespace events;
using namespace ids;

// From level 5, the player upgrades a skill. They get the gold for it.
std::vector<Step> lessons::SkillUpgrading() {
  return {
      {.id = waitForLevel5,
       .untilLevel = 5,
       .resumeAt = waitForLevel5,
       .transitions = {{LevelReached, openGearToUpgrade}}},
      // Players may already have upgraded a skill on their own.
      {.id = openGearToUpgrade,
       .skip = Skip{.when = Condition::HasUpgradedSkill, .to = waitForLevel6},
       .control = inventoryButton,
       .transitions = {{Opened("Equipment"), openSkillsToUpgrade}}},
      {.id = openSkillsToUpgrade,
       .control = "Footer/Skills",
       .isDark = true,
       .transitions = {{Opened("Skills"), upgradeSkill}, {InDungeon, openGearToUpgrade}}},
      {.id = upgradeSkill,
       .effect = Effect::GiveSkillGold,
       .control = upgradableSkill,
       .isDark = true,
       .text = "select_skill_to_upgrate",
       .transitions = {{SkillUpgraded, waitForLevel6}, {InDungeon, openGearToUpgrade}}},
  };
}

}  // namespace tutorial

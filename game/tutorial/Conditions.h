#pragma once

namespace tutorial {

// What the hero knows or has. Some lessons go on differently depending on that.
enum class Condition {
  Always,
  // The first skill on the selected tab
  CannotLearnFirstSkill,
  CannotUpgradeFirstSkill,
  // The skill whose window is open
  CanLearnShownSkill,
  // All of the hero's skills
  HasUnequippedSkill,
  HasEquippedAllSkills,
  HasUpgradedSkill,
  // The weapon's first socket
  IsSocketUnlocked,
  HasGemInSocket,
};

bool IsTrue(Condition condition);  // for the current hero

}  // namespace tutorial

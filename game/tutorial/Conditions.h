#pragma once

namespace tutorial {

// What the hero knows or has, so that a step has nothing left to teach
enum class Condition {
  CannotLearnSkill,
  HasUpgradedSkill,
  // The weapon's first socket
  IsSocketUnlocked,
  HasGemInSocket,
};

bool IsTrue(Condition condition);  // for the current hero

}  // namespace tutorial

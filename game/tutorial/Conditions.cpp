/*
 * Answers the tutorial's yes-or-no questions from the current state of the hero, afresh at each
 * call.
 */
#include "game/tutorial/Conditions.h"

#include "game/config/GearType.h"
#include "game/ui/common/Hero.h"

namespace tutorial {

// The hero must have a weapon with at least one socket, because `front` is undefined for an empty
// list.
static const model::Socket& FirstSocket() {
  return ui::Hero().equipment.At(config::GearTypeEnum::Weapon).sockets.front();
}

bool IsTrue(Condition condition) {
  switch (condition) {
    case Condition::CannotLearnSkill:
      return !ui::Hero().FindUnlockableSkill();
    case Condition::HasUpgradedSkill:
      return ui::Hero().HasAnyUpgradedSkill();
    case Condition::IsSocketUnlocked:
      return FirstSocket().wasUnlocked;
    case Condition::HasGemInSocket:
      return FirstSocket().socketedStone.Value() != nullptr;
  }
  return false;
}

}  // namespace tutorial

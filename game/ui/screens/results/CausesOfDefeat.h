#pragma once
#include <optional>
#include <set>
#include <string>

#include "engine/core/Event.h"

namespace combat {
struct Strike;
}
namespace creatures {
class ActiveSkillState;
class HeroBody;
}  // namespace creatures

namespace ui {

// What the advice after a defeat depends on: how much life the hero had when the fight began, how much of it heavy
// blows took, whether the player answered them with skills, and whether the hero died with a full potion. A service of
// the session. Each run has a new body of the hero, and a new one of these along with it.
class CausesOfDefeat : public engine::Listener {
 public:
  explicit CausesOfDefeat(creatures::HeroBody& hero);

  // How much life the hero had before the first hit of the fight, as a fraction of the maximum. Less than 1 if they
  // came to the boss wounded. Forgotten when they get up again, because that heals them, or enter another room.
  float LifeAtStart() const { return lifeAtStart.value_or(1); }

  // How much life the worst heavy blow in this room has taken, as a fraction of the maximum. Only counts blows since
  // the hero last got up again.
  float WorstBlow() const { return worstBlow; }

  // Whether this skill couldn't help against the worst blow, because the player had just answered another one with it.
  bool WasUsedForAnotherBlow(const std::string& skillID) const { return usedForOtherBlows.contains(skillID); }

  // Whether the player could have drunk the potion before the hero died.
  bool WasPotionLeft() const { return wasPotionLeft; }

 private:
  void HandleFallOrRise();
  void ForgetFight();
  void HandleHit(const combat::Strike& strike, float lifeTaken);
  void HandleSkill(const creatures::ActiveSkillState& skill);

  creatures::HeroBody& hero;
  std::optional<float> lifeAtStart;  // unset until the first hit
  float worstBlow = 0;
  // IDs of the skills that the player keeps for heavy blows, as far as one can tell from how they last used them
  std::set<std::string> keptForBlows;
  std::set<std::string> usedForOtherBlows;  // those of them that were still reloading when the worst blow came
  bool wasPotionLeft = false;
};

}  // namespace ui

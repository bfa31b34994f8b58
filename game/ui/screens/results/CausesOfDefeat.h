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

// Watches how the hero fights, and remembers what the advice after a defeat depends on. A service of the session. Each
// run has a new one, like the hero's body.
class CausesOfDefeat : public engine::Listener {
 public:
  explicit CausesOfDefeat(creatures::HeroBody& hero);

  // How much life the hero had before the first hit of the fight, as a fraction of the maximum. Less than 1 if they
  // came to the boss wounded.
  float LifeAtStart() const { return fight.lifeAtStart.value_or(1); }

  // How much life the worst heavy blow of the fight has taken, as a fraction of the maximum.
  float WorstBlow() const { return fight.worstBlow; }

  // Whether this skill couldn't help against the worst blow, because the player had just answered another one with it.
  bool WasUsedForAnotherBlow(const std::string& skillID) const { return fight.usedForOtherBlows.contains(skillID); }

  // Whether the player could have drunk the potion before the hero died.
  bool WasPotionLeft() const { return wasPotionLeft; }

 private:
  // A new fight begins when the hero enters another room, or gets up again with all their life.
  struct Fight {
    std::optional<float> lifeAtStart;  // unset until the first hit
    float worstBlow = 0;
    std::set<std::string> usedForOtherBlows;  // ids of skills
  };

  void HandleHit(const combat::Strike& strike, float lifeTaken);
  void HandleSkill(const creatures::ActiveSkillState& skill);
  void HandleDeath();
  void HandleResurrection();

  creatures::HeroBody& hero;
  Fight fight;
  std::set<std::string> keptForBlows;  // ids of the skills that the player only uses against heavy blows
  bool wasPotionLeft = false;
};

}  // namespace ui

#pragma once
#include <set>
#include <string>

#include "engine/core/Event.h"

namespace combat {
struct Strike;
}
namespace creatures {
class ActiveSkillState;
class Player;
}  // namespace creatures

namespace ui {

// What the advice after a defeat depends on: how much life heavy blows took, and whether the player answered them with
// skills. A service of the session. Each run has a new body of the hero, and a new one of these along with it.
class HeavyBlows : public engine::Listener {
 public:
  explicit HeavyBlows(creatures::Player& hero);

  // How much life the worst heavy blow has taken, as a fraction of the maximum. Only counts blows since the hero last
  // got up again, and none on the way to the boss.
  float LifeLost() const { return lifeLost; }

  // Whether the player keeps this skill ready for heavy blows, instead of using it at any time.
  bool AreAnsweredWith(const std::string& skillID) const { return savedSkills.contains(skillID); }

 private:
  void HandleHit(const combat::Strike& strike, float lifeTaken);
  void HandleSkill(const creatures::ActiveSkillState& skill);
  bool IsAnnounced() const;

  creatures::Player& hero;
  float lifeLost = 0;
  std::set<std::string> savedSkills;  // IDs
};

}  // namespace ui

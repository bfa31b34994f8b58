#include "game/ui/screens/results/CausesOfDefeat.h"

#include "game/app/Game.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/world/rooms/Room.h"

namespace ui {

// Players need a moment to notice that something is ready. So it must have been ready for a second. The time left is
// negative then: it goes on falling after 0.
constexpr float reactionTime = 1;

static bool CouldPlayerUse(const creatures::ActiveSkillState& skill) {
  return !skill.isBlocked && skill.TimeLeftToReload() < -reactionTime;
}
static bool CouldPlayerDrink(const creatures::Potion& potion) {
  return potion.TimeLeft() < -reactionTime;
}

CausesOfDefeat::CausesOfDefeat(creatures::HeroBody& hero) : hero(hero) {
  Listen(hero.roomChanged, [this](world::Room*, world::Room*) { fight = {}; });
  Listen(hero.onSkillChosen, [this](const creatures::ActiveSkillState& skill) { HandleSkill(skill); });
  Listen(hero.onHurt, [this](const combat::Strike& strike, float lifeTaken) { HandleHit(strike, lifeTaken); });
  Listen(hero.onAvailabilityChanged, [this] { this->hero.IsAlive() ? HandleResurrection() : HandleDeath(); });
}

// The advice may be to keep a skill for heavy blows. This finds out whether the player already does that.
void CausesOfDefeat::HandleSkill(const creatures::ActiveSkillState& skill) {
  const std::string& id = skill.skill->id;
  const bool isBlowAnnounced = creatures::FindHeavyAttacker(hero) != nullptr;
  if (!isBlowAnnounced) {
    keptForBlows.erase(id);
    return;
  }
  // Some players use each skill as soon as it's ready. They also answer some blows, but only by chance. So it only
  // counts if they could have used the skill earlier, but have waited for the blow.
  const bool hasWaited = CouldPlayerUse(skill);
  if (hasWaited) keptForBlows.insert(id);
}

void CausesOfDefeat::HandleHit(const combat::Strike& strike, float lifeTaken) {
  const float lifeLeft = hero.Stats().CurrentLife() / hero.Stats().MaximumLife();
  if (!fight.lifeAtStart) fight.lifeAtStart = lifeLeft + lifeTaken;

  const bool isHeavyBlow = strike.execution && strike.execution->attack->isHeavyBlow;
  if (!isHeavyBlow || lifeTaken <= fight.worstBlow) return;
  fight.worstBlow = lifeTaken;

  // If the player keeps a skill for heavy blows, but couldn't use it against this one, they have just used it against
  // another one.
  fight.usedForOtherBlows.clear();
  for (const creatures::ActiveSkillState& skill : hero.Attacker().skillStates) {
    const std::string& id = skill.skill->id;
    if (keptForBlows.contains(id) && !CouldPlayerUse(skill)) fight.usedForOtherBlows.insert(id);
  }
}

void CausesOfDefeat::HandleDeath() {
  const bool isPlayerWatching = hero.Game().isRunVisible;  // they can't drink while they are on another screen
  wasPotionLeft = isPlayerWatching && CouldPlayerDrink(hero.Potion());
}

void CausesOfDefeat::HandleResurrection() {
  fight = {};
  wasPotionLeft = false;
}

}  // namespace ui

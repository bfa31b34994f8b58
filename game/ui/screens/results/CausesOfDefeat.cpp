#include "game/ui/screens/results/CausesOfDefeat.h"

#include "game/app/Game.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/hero/Targets.h"
#include "game/world/rooms/Room.h"

namespace ui {

// For more than a second, so that the player could have used it by now
static bool HasBeenReady(const creatures::ActiveSkillState& skill) {
  return !skill.isBlocked && skill.TimeLeftToReload() < -1;
}
static bool HasBeenReady(const creatures::Potion& potion) {
  return potion.TimeLeft() < -1;
}

CausesOfDefeat::CausesOfDefeat(creatures::HeroBody& hero) : hero(hero) {
  Listen(hero.onHurt, [this](const combat::Strike& strike, float lifeTaken) { HandleHit(strike, lifeTaken); });
  Listen(hero.onSkillChosen, [this](const creatures::ActiveSkillState& skill) { HandleSkill(skill); });
  Listen(hero.onAvailabilityChanged, [this] { HandleFallOrRise(); });
  Listen(hero.roomChanged, [this](world::Room*, world::Room*) { ForgetFight(); });
}

void CausesOfDefeat::HandleFallOrRise() {
  const bool hasGotUp = hero.IsAlive();
  if (hasGotUp) ForgetFight();
  const bool couldPlayerDrink = hero.Game().isRunVisible && HasBeenReady(hero.Potion());
  wasPotionLeft = !hasGotUp && couldPlayerDrink;
}

void CausesOfDefeat::ForgetFight() {
  lifeAtStart.reset();
  worstBlow = 0;
}

void CausesOfDefeat::HandleHit(const combat::Strike& strike, float lifeTaken) {
  const float lifeLeft = hero.Stats().CurrentLife() / hero.Stats().MaximumLife();
  if (!lifeAtStart) lifeAtStart = lifeLeft + lifeTaken;

  const bool isHeavyBlow = strike.execution && strike.execution->attack->isHeavyBlow;
  if (!isHeavyBlow || lifeTaken <= worstBlow) return;
  worstBlow = lifeTaken;
  usedForOtherBlows.clear();
  for (const creatures::ActiveSkillState& skill : hero.Attacker().skillStates) {
    const std::string& id = skill.skill->id;
    if (keptForBlows.contains(id) && !HasBeenReady(skill)) usedForOtherBlows.insert(id);
  }
}

void CausesOfDefeat::HandleSkill(const creatures::ActiveSkillState& skill) {
  const std::string& id = skill.skill->id;
  const bool isBlowAnnounced = creatures::FindHeavyAttacker(hero) != nullptr;
  if (!isBlowAnnounced) {
    keptForBlows.erase(id);
    return;
  }
  // Players who use each skill as soon as it's ready also answer some blows, but only by chance.
  const bool hasWaitedForBlow = HasBeenReady(skill);
  if (hasWaitedForBlow) keptForBlows.insert(id);
}

}  // namespace ui

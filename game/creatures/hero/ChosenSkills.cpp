#include "game/creatures/hero/ChosenSkills.h"

#include <algorithm>

#include "game/combat/CreatureStats.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/DangerMark.h"
#include "game/creatures/hero/HeavyAttackers.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/creatures/hero/Targets.h"

namespace creatures {

// Whether the hero can reach an enemy with this skill in a moment. Some skills need none.
static bool HasTargetSoon(BaseCreature& hero, const combat::Skill& skill) {
  const float walk = ChosenSkills::anticipation * hero.Stats().MovementSpeed();
  return !skill.NeedsTarget() || FindMonsterInReach(hero, skill.Reach() + walk, Preference::Closest);
}

bool ChosenSkills::Add(const ActiveSkillState& skill) {
  const bool isReadySoon = !skill.isBlocked && skill.TimeLeftToReload() <= anticipation;
  if (!isReadySoon || !HasTargetSoon(hero, *skill.skill) || Contains(*skill.skill)) return false;

  choices.push_back({.skill = skill.skill, .isAnswer = CanAnswerBlow(skill)});
  PrepareNext();
  return true;
}

bool ChosenSkills::Contains(const combat::Skill& skill) const {
  return std::ranges::any_of(choices, [&skill](const Choice& choice) { return *choice.skill == skill; });
}

// Whether a heavy blow is about to hit the hero, and this skill will be ready in time to answer it.
bool ChosenSkills::CanAnswerBlow(const ActiveSkillState& skill) const {
  const DangerMark* mark = FindMarkUnder(hero);
  return mark && CanAnswerHeavyBlows(*skill.skill) && skill.TimeLeftToReload() <= mark->SecondsLeft();
}

void ChosenSkills::Update() {
  std::erase_if(choices, [this](const Choice& choice) { return IsOver(choice); });
  PrepareNext();
}

void ChosenSkills::Clear() {
  choices.clear();
  PrepareNext();
}

bool ChosenSkills::IsOver(const Choice& choice) const {
  const ActiveSkillState* skill = hero.Attacker().FindSkillState(*choice.skill);
  const bool isUnequipped = !skill;
  const bool hasBegun = skill && skill->isBlocked;
  if (isUnequipped || hasBegun) return true;

  // The hero has got away from the blow, or another skill has stopped it. So this one is kept for the next blow.
  const bool isBlowOver = choice.isAnswer && !FindMarkUnder(hero);
  if (isBlowOver) return true;

  // All enemies nearby have died, so the skill is kept for the next pack. But an attack in progress may still carry the
  // hero to an enemy.
  const bool isAttackOver = hero.IsMoving() || hero.IsIdling();
  return isAttackOver && !HasTargetSoon(hero, *choice.skill);
}

// The hero begins the prepared attack as soon as they can.
void ChosenSkills::PrepareNext() {
  Attacker& attacker = hero.Attacker();
  if (const ActiveSkillState* next = FindNext()) {
    attacker.SetPreparedAttack(next->skill);
    // They don't finish a basic attack before that, but they do finish a skill.
    if (attacker.IsUsingBasicAttack()) hero.Send(Event::AttackEnded);
    return;
  }
  const bool isForgotten = attacker.PreparedAttack() && attacker.PreparedAttack()->IsSkill();
  if (isForgotten) attacker.SetPreparedAttack(nullptr);
}

// Returns null if none of the skills is ready.
const ActiveSkillState* ChosenSkills::FindNext() const {
  const ActiveSkillState* oldest = nullptr;
  for (const Choice& choice : choices) {
    const ActiveSkillState* skill = hero.Attacker().FindSkillState(*choice.skill);
    const bool isReady = skill && skill->TimeLeftToReload() <= 0;
    if (!isReady) continue;
    if (CanAnswerBlow(*skill)) return skill;
    if (!oldest) oldest = skill;
  }
  return oldest;
}

}  // namespace creatures

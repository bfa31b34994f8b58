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

  choices.push_back({.skill = skill.skill, .isAnswer = IsInTimeForBlow(skill)});
  PrepareNext();
  return true;
}

bool ChosenSkills::Contains(const combat::Skill& skill) const {
  return std::ranges::any_of(choices, [&skill](const Choice& choice) { return *choice.skill == skill; });
}

// Whether a blow is about to hit the hero, and the skill can still answer it.
bool ChosenSkills::IsInTimeForBlow(const ActiveSkillState& skill) const {
  const DangerMark* threat = FindMarkUnder(hero);
  return threat && CanAnswerHeavyBlows(*skill.skill) && skill.TimeLeftToReload() <= threat->SecondsLeft();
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
  if (isUnequipped || skill->isBlocked) return true;  // blocked because the hero has begun it

  // Another skill has already saved the hero, so this one is kept for the next blow.
  const bool isSaved = choice.isAnswer && !FindMarkUnder(hero);
  // All enemies nearby have died, so this one is kept for the next pack. During an attack, the hero may still move.
  const bool isAlone = (hero.IsMoving() || hero.IsIdling()) && !HasTargetSoon(hero, *choice.skill);
  return isSaved || isAlone;
}

// Returns the skill that the hero should use next, or null if none is ready.
const ActiveSkillState* ChosenSkills::FindNext() const {
  const ActiveSkillState* oldest = nullptr;
  for (const Choice& choice : choices) {
    const ActiveSkillState* skill = hero.Attacker().FindSkillState(*choice.skill);
    const bool isReady = skill && skill->TimeLeftToReload() <= 0;
    if (!isReady) continue;
    if (CanAnswerHeavyBlows(*skill->skill) && FindMarkUnder(hero)) return skill;
    if (!oldest) oldest = skill;
  }
  return oldest;
}

// The hero uses the prepared skill as soon as they can. So a basic attack in progress ends early, but a skill doesn't.
void ChosenSkills::PrepareNext() {
  Attacker& attacker = hero.Attacker();
  const bool isSkillPrepared = attacker.PreparedAttack() && attacker.PreparedAttack()->IsSkill();
  if (const ActiveSkillState* next = FindNext()) {
    attacker.SetPreparedAttack(next->skill);
    if (attacker.IsUsingBasicAttack()) hero.Send(Event::AttackEnded);
  } else if (isSkillPrepared) {
    attacker.SetPreparedAttack(nullptr);  // the hero no longer needs it
  }
}

}  // namespace creatures

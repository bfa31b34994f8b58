/*
 * Chooses a creature's next attack, checks whether it reaches a target, and carries it out. An
 * attack waits in `preparedAttack` until it is taken. `Begin` then puts its damage into an
 * `AttackExecution` and hands that to a new `RunningAttack`, which `Update` drives. `End` must
 * come before the next `Begin`, which replaces `current` without stopping it and would leave the
 * previous skill blocked.
 */
#include "game/creatures/Attacker.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/RunningAttack.h"
#include "game/world/rooms/Room.h"

namespace creatures {

namespace {

// In a combo, a `Static` attack comes first. All other types can only follow another attack.
bool IsComboFollowUp(const combat::BasicAttack& attack) {
  return attack.comboType != config::ComboType::Static;
}

}  // namespace

// Choosing an attack

ActiveSkillState* Attacker::FindSkillState(const combat::Attack& attack) {
  if (!attack.IsSkill()) return nullptr;
  const auto found = std::ranges::find_if(skillStates, [&](auto& state) { return *state.skill == attack; });
  // Points into `skillStates`, so don't keep it across changes to that vector.
  return found == skillStates.end() ? nullptr : &*found;
}

Attacker::Attack Attacker::RandomBasicAttack() const {
  std::vector<Attack> candidates;
  for (const auto& attack : basicAttacks) {
    if (!IsComboFollowUp(*attack)) candidates.push_back(attack);
  }
  if (candidates.empty()) return nullptr;
  return candidates[static_cast<size_t>(creature.Random().Next(static_cast<int>(candidates.size())))];
}

const Attacker::Attack& Attacker::GetOrChooseAttack() {
  // If the creature chooses nothing, null is stored and the next call asks it again.
  if (!preparedAttack) SetPreparedAttack(creature.ChooseAttack());
  return preparedAttack;
}

Attacker::Attack Attacker::TakePreparedAttack() {
  // Must be a copy: a reference would refer to `preparedAttack` itself, which is cleared below.
  Attack attack = GetOrChooseAttack();
  if (!attack) throw std::logic_error(creature.Owner().Name() + " has no attack to use");
  SetPreparedAttack(nullptr);
  return attack;
}

// Reach

float Attacker::LungeDistance(const combat::Attack& attack) const {
  const AnimationInfo* animation = creature.Animation().FindAnimation(attack);
  return animation ? engine::Length(animation->TravelUntilStrike()) : 0;
}

float Attacker::ReachWithLunge(const combat::Attack& attack) const {
  // A reach of 2 and a lunge of 1.5 give 3.5.
  return attack.Reach() + LungeDistance(attack);
}

bool Attacker::CanReach(combat::ITargetable& target, const combat::Attack& attack) const {
  // Local positions are relative to a room, so they can only be compared within the same one.
  if (world::RoomOf(target) != creature.CurrentRoom()) return false;
  const float distance = engine::Distance(target.LocalPosition(), creature.LocalPosition());
  return distance <= target.AttackDistance(ReachWithLunge(attack));
}

// Attacking

std::shared_ptr<const combat::AttackExecution> Attacker::Execution() const {
  return current ? current->Execution() : nullptr;
}

const combat::Attack* Attacker::CurrentAttack() const {
  return current ? current->Execution()->attack.get() : nullptr;
}

bool Attacker::IsUsingBasicAttack() const {
  return current && !CurrentAttack()->IsSkill();
}

void Attacker::Begin(const Attack& attack, const combat::Attack* next) {
  // Blocked until `End`, where the cooldown starts. The duration of the attack therefore isn't
  // part of the cooldown.
  if (auto* state = FindSkillState(*attack)) state->isBlocked = true;

  const auto execution = std::make_shared<combat::AttackExecution>(attack, &creature);
  execution->direction = creature.CurrentRoom()->DirWorldToLocal(creature.Owner().Forward());
  execution->projectileVisualEffect = projectileVisualEffect;
  if (next) execution->nextReach = ReachWithLunge(*next);
  // Comes before `RunningAttack` is created, so that it receives an execution whose damage is
  // already set.
  RollDamage(*execution);
  current = std::make_shared<RunningAttack>(creature, execution);
}

// A skill can strike several times, a basic attack only once.
void Attacker::RollDamage(combat::AttackExecution& execution) const {
  const combat::CreatureStats& stats = creature.Stats();
  const float duration = execution.attack->TotalDuration();
  if (execution.attack->IsSkill())
    stats.SetSkillDamage(execution.strikes, duration, creature.Random());
  else if (!execution.strikes.empty())
    stats.SetAttackDamage(execution.strikes.front(), duration, creature.Random());
}

bool Attacker::Update() {
  const auto running = current;  // keeps it alive, because a hit can end the attack during the update
  return !running || running->Update();
}

void Attacker::End() {
  // Makes a second call harmless, for example after `Reset`: the cooldown isn't started again.
  if (!current) return;
  current->Stop();
  // `CurrentAttack` reads `current`, so this has to happen before `current` is cleared.
  if (auto* state = FindSkillState(*CurrentAttack())) {
    state->isBlocked = false;
    state->StartCooldown();
  }
  current = nullptr;
}

// A skill that is cut short here goes on cooldown too, as `End` treats finished and interrupted
// attacks alike.
void Attacker::Reset() {
  End();
  SetPreparedAttack(nullptr);
}

}  // namespace creatures

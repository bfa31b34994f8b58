#include "game/creatures/Attacker.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "game/app/Game.h"
#include "game/combat/Monster.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/RunningAttack.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;

namespace {

bool IsSkill(const combat::Attack& attack) {
  return dynamic_cast<const combat::PlayerSkill*>(&attack) != nullptr;
}

// In a combo, a `Static` attack comes first. All other types can only follow another attack.
bool IsComboFollowUp(const combat::Attack& attack) {
  const auto* basicAttack = dynamic_cast<const combat::PlayerAttack*>(&attack);
  return basicAttack && basicAttack->ComboType != config::ComboType::Static;
}

// Heavy monsters, bosses and arena opponents stay where they are when they are hit.
bool IsMonsterThatStandsFirm(const world::ITargetable* target) {
  const auto* monster = dynamic_cast<const BaseMonster*>(target);
  if (!monster) return false;
  const auto* stats = dynamic_cast<const combat::Monster*>(&monster->Parameters());
  const bool canBePushed = stats && stats->CanBePushed;  // arena opponents have the stats of a hero
  return !canBePushed;
}

}  // namespace

// Choosing an attack

combat::ActiveSkillState* Attacker::FindSkillState(const combat::Attack& attack) {
  if (!IsSkill(attack)) return nullptr;
  const auto found = std::ranges::find_if(SkillStates, [&](auto& state) { return *state.Skill == attack; });
  return found == SkillStates.end() ? nullptr : &*found;
}

Attacker::Attack Attacker::AutoAttack() const {
  std::vector<Attack> candidates;
  for (const Attack& attack : AutoAttacks) {
    if (!IsComboFollowUp(*attack)) candidates.push_back(attack);
  }
  if (candidates.empty()) return nullptr;
  return candidates[static_cast<size_t>(creature.Random().Next(static_cast<int>(candidates.size())))];
}

const Attacker::Attack& Attacker::PreparedSkill() {
  if (!preparedSkill) SetPreparedSkill(creature.ChooseAttack());
  return preparedSkill;
}

// Reach

float Attacker::GetLungeDistance(const combat::Attack& attack) const {
  const AnimationInfo* animation = creature.Controller().FindAnimation(attack);
  return animation ? engine::Length(animation->ControlPosition()) : 0;
}

float Attacker::GetReachDistance(const combat::Attack& attack) const {
  return attack.Reach() + GetLungeDistance(attack);
}

bool Attacker::CanReach(foundation::IPlaceable& target, const combat::Attack& attack) const {
  if (target.CurrentRoom() != creature.CurrentRoom()) return false;
  float reach = GetReachDistance(attack);
  if (const auto* monster = dynamic_cast<const BaseMonster*>(&target)) reach = monster->HitDistance(reach);
  return engine::Distance(target.LocalPosition(), creature.LocalPosition()) <= reach;
}

// Projectiles

Vector3 Attacker::GetProjectileStartPosition() const {
  const engine::Object* holder = creature.ProjectileHolder();
  return holder ? holder->Position() : creature.Position();
}

Vector2 Attacker::GetProjectileStartPositionLocal() const {
  return creature.WorldToLocal(GetProjectileStartPosition());
}

// Attacking

const combat::AttackExecution* Attacker::Execution() const {
  return current ? &current->Execution() : nullptr;
}

const combat::Attack* Attacker::CurrentSkill() const {
  return current ? current->Execution().Attack.get() : nullptr;
}

void Attacker::Begin() {
  const Attack attack = PreparedSkill();
  if (!attack) throw std::logic_error(creature.Owner().Name() + " has no attack to use");
  SetPreparedSkill(nullptr);
  if (auto* state = FindSkillState(*attack)) state->IsInUse = true;
  AdvanceCombo(attack);

  const auto execution = std::make_shared<combat::AttackExecution>(attack, &creature);
  execution->Direction = creature.CurrentRoom()->DirWorldToLocal(creature.Owner().Forward());
  execution->ProjectileVisualEffect = ProjectileVisualEffect;
  if (!combo.empty()) execution->NextAttack = combo.front();
  RollDamage(*execution);

  // In a combo, the creature still turns to the target of the last attack.
  const Vector3 direction = current ? current->LookingDirection() : Vector3{};
  current = std::make_shared<RunningAttack>(creature, execution, direction);
}

// Only the hero has combos. All attacks of a combo are chosen when the first one begins.
void Attacker::AdvanceCombo(const Attack& attack) {
  const bool isHero = &creature == creature.Game().Player();
  const auto* basicAttack = dynamic_cast<const combat::PlayerAttack*>(attack.get());
  const bool startsCombo = isHero && basicAttack && !IsComboFollowUp(*attack);
  const bool continuesCombo = !combo.empty() && combo.front() == attack;
  if (startsCombo)
    combo = PrepareComboAttackSeries(*basicAttack, AutoAttacks, creature.Random());
  else if (continuesCombo)
    combo.erase(combo.begin());
  else
    combo.clear();
}

// A skill can strike several times, a basic attack only once.
void Attacker::RollDamage(combat::AttackExecution& execution) const {
  const combat::Creature& stats = creature.Parameters();
  const float duration = execution.Attack->TotalDuration();
  if (IsSkill(*execution.Attack))
    stats.SetSkillDamage(execution.Strikes, duration, creature.Random());
  else if (!execution.Strikes.empty())
    stats.SetAttackDamage(execution.Strikes.front(), duration, creature.Random());
}

void Attacker::Update() {
  const auto running = current;  // keeps it alive, because a hit can end the attack during the update
  if (!running) return;
  const bool isOver = !running->Update();
  if (isOver) CheckComboAttack();
}

// Continues the combo, or leaves the attack state. A monster that was pushed away is out of reach for the next attack,
// so combos are only for those that stand firm.
void Attacker::CheckComboAttack() {
  const auto next = Execution()->NextAttack;
  const bool continuesCombo = next && IsMonsterThatStandsFirm(creature.CurrentTarget());
  world::ITargetable* target = continuesCombo ? GetComboTarget(creature, *next) : nullptr;
  if (!target) return creature.Send(events::AttackEnded);

  creature.SetCurrentTarget(target);
  SetPreparedSkill(next);
  creature.AttackState_Enter();  // begins the next attack without leaving the state
}

void Attacker::End() {
  if (!current) return;
  current->Stop();
  if (auto* state = FindSkillState(*CurrentSkill())) {
    state->IsInUse = false;
    state->CooldownStartedTime = engine::Time::Now();
  }
  current = nullptr;
}

void Attacker::Reset() {
  End();
  SetPreparedSkill(nullptr);
  combo.clear();
}

}  // namespace creatures

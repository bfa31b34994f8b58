#include "game/creatures/monsters/Hunter.h"

#include "engine/core/Time.h"
#include "game/combat/CreatureStats.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/monsters/RoomMonsters.h"
#include "game/foundation/Log.h"

namespace creatures {

// What it does next

void Hunter::OnUpdate() {
  BaseCreature::OnUpdate();
  if (IsAlive()) ChooseAction();
}

void Hunter::IdleState_Enter() {
  detour = {};  // its next way to the hero is a new one
  BaseCreature::IdleState_Enter();
  ChooseAction();  // don't wait for the next frame
}

void Hunter::ChooseAction() {
  if (!CanAct()) return;
  const auto attack = Attacker().GetOrChooseAttack();
  const bool canStrike = attack && CanStrike(*attack);
  if (!isHunting && (canStrike || SeesHero())) AlarmPack();  // the whole pack starts to walk, including this one

  if (canStrike)
    Send(Event::Attack);  // ends its walk
  else if (isHunting && IsIdling())
    Chase();  // it was idle after an attack or a hit, and walks on
}

bool Hunter::CanAct() {
  const bool isBusy = IsInStunState() || IsAttacking();
  return IsAvailable() && IsLivingHeroHere() && !isBusy && CanWalk();
}

bool Hunter::CanWalk() {
  return Movement().AttachedAgent() != nullptr;
}

bool Hunter::IsInRoomOfHero() const {
  return hero && hero->CurrentRoom() == CurrentRoom();
}

bool Hunter::IsLivingHeroHere() const {
  return IsInRoomOfHero() && hero->IsAvailable();
}

bool Hunter::SeesHero() {
  return engine::Distance(LocalPosition(), hero->LocalPosition()) <= Stats().visionRange;
}

bool Hunter::CanStrike(const combat::Attack& attack) {
  return Attacker().CanReach(*hero, attack);
}

// Noticing the hero

void Hunter::AlarmPack() {
  if (pack)
    pack->Alarm();  // calls `NoticeHero` for each member, including this one
  else
    NoticeHero();
}

void Hunter::NoticeHero() {
  if (isHunting) return;
  SetCurrentTarget(hero.Get());
  if (!firstNoticeTime) firstNoticeTime = engine::Time::Now();
  if (!CanWalk()) return;  // it only turns to the hero, and starts to hunt when it sees them itself
  isHunting = true;
  Chase();
}

double Hunter::TimeSinceNotice() const {
  return firstNoticeTime ? engine::Time::Now() - *firstNoticeTime : 0;
}

combat::ITargetable* Hunter::CurrentTarget() const {
  combat::ITargetable* target = BaseCreature::CurrentTarget();
  return target && target->IsAvailable() ? target : nullptr;
}

void Hunter::TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) {
  if (source && world::RoomOf(*source) != CurrentRoom()) LOG_ERROR("A monster took damage from another room");
  if (CurrentState() == State::Spawn) {
    Animation().InterruptSpawn();
    Send(Event::SpawnInterrupted);
  }
  AlarmPack();
  BaseCreature::TakeDamage(strike, source, push);
}

void Hunter::SpawnAlarmed(world::Room& room) {
  isAlarmedOnSpawn = true;
  Spawn(room);
}

void Hunter::OnSpawnEnded() {
  BaseCreature::OnSpawnEnded();
  if (isAlarmedOnSpawn && IsInRoomOfHero()) NoticeHero();
}

// Walking to the hero

void Hunter::Chase() {
  Navigate();
  Send(Event::Move);
}

void Hunter::MoveState_Update() {
  if (!IsLivingHeroHere()) {
    isHunting = false;
    SetCurrentTarget(nullptr);
    return Send(Event::Idle);
  }
  Navigate();
  BaseCreature::MoveState_Update();
}

void Hunter::Navigate() {
  DynamicAgent* agent = Movement().AttachedAgent();
  if (!agent) return;
  std::optional<engine::Vector2> detour;
  if (const auto attack = Attacker().GetOrChooseAttack())
    detour = MonstersIn(*CurrentRoom()).Encirclement().FindDetour(*this, Attacker().ReachWithLunge(*attack));
  if (detour)
    agent->MoveStraightTo(*detour, Movement().MaxMoveSpeed());
  else
    agent->MoveTo(hero->Movement().AttachedAgent(), Movement().MaxMoveSpeed());
}

// As long as it waits, it stays exactly where it was placed, whatever its animation does.
void Hunter::ApplyDeltaMove() {
  if (isHunting) BaseCreature::ApplyDeltaMove();
}

// Also leaves the pack from its previous life.
void Hunter::ForgetPreviousLife() {
  if (pack) std::erase_if(pack->members, [this](const auto& member) { return member.Get() == this; });
  pack = nullptr;
  isAlarmedOnSpawn = false;
  isHunting = false;
  firstNoticeTime.reset();
  BaseCreature::ForgetPreviousLife();
}

}  // namespace creatures

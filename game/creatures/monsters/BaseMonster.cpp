#include "game/creatures/monsters/BaseMonster.h"

#include "engine/scene/Description.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/MonsterStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/Locations.h"
#include "game/config/SkillRecords.h"
#include "game/creatures/CreatureSounds.h"
#include "game/creatures/monsters/MonsterLook.h"
#include "game/foundation/geometry/Ground.h"
#include "game/presentation/effects/EliteLook.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace creatures {

using presentation::ParticlesManager;

void BaseMonster::Describe(engine::Description<BaseMonster>& d) {
  d.Inherit<BaseCreature>();
  FIELDS(monsterClass, type, length, colour);
}

// Spawning

void BaseMonster::Spawn(world::Room& room) {
  hasFinishedDying = false;
  VaryLook(*this, ListIn(MonstersIn(room)).size());
  Hunter::Spawn(room);
}

void BaseMonster::SpawnState_Enter() {
  combat::CreatureStats& stats = Stats();
  stats.level = stats.locationLevel = Game().Location()->level;
  stats.UpdateValues();
  Attacker().basicAttacks = stats.attacks;
  Attacker().skillStates.clear();
  for (auto& skill : stats.skills) Attacker().skillStates.emplace_back(*this, skill);
  SetUpSounds();
  Hunter::SpawnState_Enter();
  app::Session<ParticlesManager>().PlayOn(Owner(), "effect/others/spawn");
}

void BaseMonster::SetUpSounds() {
  const std::string_view role = isBoss ? "Boss" : engine::NameOf(type);
  const std::string& id = Stats().id;
  if (id.empty()) return Sound().SetDefaultEvents({role});  // not in the monster tables

  // If a monster has no sound of its own, it takes that of its class or, if there is none either, of its role. For
  // example, these are "undead_heavy", "undead" and "Heavy".
  const auto& factory = app::Session<combat::StatsFactory>();
  const std::string_view own = factory.GetMonsterSoundHandlerID(id);
  const std::string_view ofClass = own.substr(0, own.find('_'));
  Sound().SetDefaultEvents({own, ofClass, role});
  Sound().sendSfx = factory.GetMonsterSfxSend(id);
  Sound().receiveSfx = factory.GetMonsterSfxReceive(id);
}

// Distances from the hero

// The hero's attacks can begin at this distance, even if they reach less far. The taller a boss, the farther away the
// hero stays. But even the shortest attack of a hero must still hit its body.
float BaseMonster::MinAttackDistance() const {
  const float wanted = isBoss ? std::max(0.65f * Height(), 2.0f) : Radius() + 1.1f;
  constexpr float margin = 0.2f;
  return std::min(wanted, combat::HitDistance(config::minHeroReach, Radius()) - margin);
}

// A walking hero stops as soon as they touch its body. The body of an animal can be so long that they must attack from
// there, although its centre is out of reach.
float BaseMonster::AttackDistance(float reach) const {
  constexpr float rounding = 0.01f;
  const float touching = hero ? hero->Radius() + AvoidanceRadius() + rounding : 0;
  return std::max({reach, MinAttackDistance(), touching});
}

float BaseMonster::MinHeroDistance() const {
  constexpr float margin = 0.1f;  // so that the hero can still attack if the monster moves a little
  return MinAttackDistance() - margin;
}

// Targets and attacks

// Adds the hero if the circle touches them. The caller then checks whether they are in the area of its attack.
void BaseMonster::AddTargetsNear(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) {
  if (hero && engine::Distance(hero->Position2D(), worldPos) <= combat::HitDistance(radius, hero->Radius()))
    found.push_back(hero.Get());
}

// Only the hero's volleys have targets. Payloads for the monster itself, such as its auras, stay with it. Everything
// else is aimed at the hero.
combat::Area::Targets BaseMonster::GetPayloadTargets(const combat::Payload& payload,
                                                     combat::AttackPart::TargetingTypes type) {
  const bool isVolley = payload.volleySize > 0;
  if (isVolley) return {};
  if (type == combat::AttackPart::TargetingTypes::Self) return {this};
  return {hero.Get()};
}

Attacker::Attack BaseMonster::ChooseAttack() {
  std::vector<creatures::Attacker::Attack> ready;
  for (const ActiveSkillState& state : Attacker().skillStates) {
    if (state.IsAvailable() && CanUseSkill(*state.skill)) ready.push_back(state.skill);
  }
  if (ready.empty()) return Hunter::ChooseAttack();
  return ready[static_cast<size_t>(Game().gameRnd.Next(static_cast<int>(ready.size())))];
}

bool BaseMonster::CanUseSkill(const combat::Skill& skill) const {
  if (skill.isBoss && !isBoss) return false;
  // Players who return to the run would be hit by a blow that they haven't seen coming.
  if (skill.isHeavyBlow && !Game().isRunVisible) return false;
  return TimeSinceNotice() > skill.initialCooldown;  // a fight starts with basic attacks
}

// Movement

float BaseMonster::AvoidanceRadius() const {
  return std::max(1.35f * Radius(), length / 2 * Owner().WorldScale().x);
}

void BaseMonster::AttachAgent() {
  Hunter::AttachAgent();
  if (DynamicAgent* agent = Movement().AttachedAgent()) agent->radius = AvoidanceRadius();
  StayForAMoment();
}

// A monster gets its agent when the hero enters its room. For the first 0.1 seconds, nothing can push it away from
// where it was placed. Then its agent takes over from there.
engine::Routine BaseMonster::StayForAMoment() {
  Movement().freezePosition = true;
  co_await engine::Seconds(0.1);
  Movement().freezePosition = false;
  if (DynamicAgent* agent = Movement().AttachedAgent()) agent->localPosition3D = foundation::To3(LocalPosition());
}

// Hits

// Called in every frame in which it flies. It also stuns all monsters that it comes close to, unless it is a swarm
// monster or an arena opponent.
void BaseMonster::OnThrownBack(const combat::KnockbackEffect& knockback) {
  constexpr float reach = 2.5f;  // times its own radius
  if (!CurrentRoom()) return;
  RoomMonsters& monsters = MonstersIn(*CurrentRoom());
  const bool isOrdinary = &ListIn(monsters) == &monsters.ordinaryMonsters;
  if (!isOrdinary) return;
  for (BaseMonster* neighbour : monsters.All()) {
    if (!neighbour->IsAvailable() || neighbour->IsInStunState()) continue;
    if (engine::Distance(neighbour->Position(), Position()) >= reach * Radius()) continue;
    auto effect = std::make_shared<combat::StunEffect>();
    effect->duration = knockback.stunDuration;
    effect->sfxID = knockback.sfxID;
    effect->visuals = knockback.visuals;
    neighbour->Stun(std::move(effect));
  }
}

// Death

void BaseMonster::DieState_Enter() {
  std::erase(ListIn(MonstersIn(*CurrentRoom())), this);
  Sound().Death();
  if (isBoss) Game().onSurroundingsChanged.Raise();
  RemoveBody(*this);  // calls `DeathAnimationEnded` at the end
  Hunter::DieState_Enter();
}

void BaseMonster::OnKilled() {
  app::Session<MonsterEvents>().onKilled.Raise(*this);
}

void BaseMonster::DeathAnimationEnded() {
  hasFinishedDying = true;
  app::Session<MonsterEvents>().onBodyGone.Raise(*this);
}

void BaseMonster::OnPutToPool() {
  Hunter::OnPutToPool();
  presentation::ShowAsOrdinary(Owner(), app::Session<ParticlesManager>());
}

// Resuming the fight

// All skills start to cool down again, so that the boss doesn't greet the hero with everything at once.
void BaseMonster::ContinueFight() {
  CancelActionsAndEffects();
  for (ActiveSkillState& skill : Attacker().skillStates) skill.StartCooldown();
  if (!Movement().AttachedAgent()) AttachAgent();
  FSM()->ChangeState(State::Idle);
}

}  // namespace creatures

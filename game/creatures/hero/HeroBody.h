#pragma once
#include <vector>

#include "game/creatures/BaseCreature.h"
#include "game/creatures/Potion.h"
#include "game/creatures/hero/BonusHop.h"
#include "game/creatures/hero/BossPortal.h"
#include "game/creatures/hero/ChosenSkills.h"
#include "game/creatures/hero/HeroAttacks.h"
#include "game/creatures/hero/HeroRoute.h"

namespace combat {
class StatsFactory;
class HeroStats;
}  // namespace combat
namespace model {
class Hero;
}

namespace creatures {

// The hero. They walk and fight on their own. In every frame in which they walk, they choose the next attack and the
// best enemy for it:
// - If this enemy is in reach, they attack. Then they walk on.
// - Otherwise, they walk to the enemy.
// - Without enemies, they walk to the exit and into the next room. The run follows them through `roomChanged`.
//
// The player decides when to use skills and potions, and when to go to a bonus room or to the boss.
class HeroBody : public BaseCreature {
 public:
  static void Describe(engine::Description<HeroBody>& d);
  HeroBody();
  // Gives the body to this hero of the account. From then on, it has their level, skills and gear.
  void Init(model::Hero& hero, std::shared_ptr<combat::HeroStats> stats, const combat::StatsFactory& factory);

  // Each of these handles one subject.
  HeroRoute& Route() { return route; }  // where the hero walks
  const HeroRoute& Route() const { return route; }
  creatures::BonusHop& BonusHop() { return bonusHop; }        // into a bonus room, and back
  creatures::BossPortal& BossPortal() { return bossPortal; }  // the way to the boss
  creatures::Potion& Potion() { return potion; }

  // Where the hero is
  bool IsInBossRoom() const;
  bool IsInOrdinaryRoom() const;  // neither in a boss room nor in the tower
  bool IsBetweenRooms() const;    // in a portal, or hopping into a bonus room or back

  // What the player can do
  bool AcceptsInput() const;                        // not between rooms, and only until the fight is decided
  void ChooseSkill(const ActiveSkillState& skill);  // ignored if it is too early
  bool HasChosen(const combat::Skill& skill) const { return chosenSkills.Contains(skill); }
  void ExitPortal() { Send(Event::ExitPortal); }  // called by the portal at its end

  engine::Event<const ActiveSkillState&> onSkillChosen;  // by the player
  engine::Event<const combat::Strike&, float> onHurt;    // with the life it took, as a fraction of the maximum

  // Life and death
  void Spawn(world::Room& room) override;
  void TakeDamage(const combat::Strike& strike, foundation::IPlaceable* source, engine::Vector2 push) override;
  void ChangeHealth(float delta) override;
  void DieWithoutFalling();  // because their time is up
  void Resurrect();          // on the spot, with full life and all skills ready
  void CancelActionsAndEffects() override;

  // Enemies. See Targets.h
  combat::Area::Targets GetPayloadTargets(const combat::Payload&, combat::AttackPart::TargetingTypes) override;
  bool HasTargetFor(const combat::Skill& skill) override;
  const DangerMark* FindThreatToEscape(const combat::Attack& attack) override;
  bool IsAnsweringHeavyBlow() override;
  combat::ITargetable* ChooseTarget(const combat::Attack& attack);  // the best one, however far away, or null
  void AddTargetsNear(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  foundation::IPlaceable* Opponent() override;
  bool IsInFight() const override;  // whether a living monster is near, even if it hasn't noticed the hero yet

  // Differences from other creatures
  void ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) override;
  void ShowHit(const combat::Hit& hit, engine::Vector2 push) override;  // only the number; the hero doesn't bleed
  bool CanStagger() const override { return IsInStunState(); }          // otherwise, hits don't interrupt the hero
  bool AimsUntilStrike() const override { return true; }
  float HeightedScale() const override { return 1; }
  CreatureAgentType AgentType() const override { return CreatureAgentType::Hero; }
  void OnUpdate() override;
  void OnDestroy() override;
  void AttachAgent() override;
  void FollowAgent() override;
  void ApplyDeltaMove() override;

  // Called by the state machine. CreatureStates.cpp lists which event leads from one state to another.
  void SpawnState_Enter() override;
  void SpawnState_Exit() override;
  void IdleState_Enter() override;
  void IdleState_Update() override;
  void MoveState_Update() override;
  void DieState_Enter() override;

 protected:
  CreatureActions Actions() override;
  bool IsInRoomOfHero() const override { return true; }
  void OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) override;

 private:
  enum class Step { Wait, Attack, Walk };  // what the hero does next
  Step ChooseNextStep();
  void TakeNextStep();
  void WalkOn();
  bool IsBesideHeavyBlow();
  void EnterPortal();
  void TurnToTarget();
  void KeepDistanceFromEnemy();

  double lastHeavyBlowTime = -1e6;  // when one last hurt the hero; at first, long ago

  model::Hero* hero = nullptr;  // belongs to the account, which outlives every run
  creatures::ChosenSkills chosenSkills{*this};
  HeroAttacks attacks{*this};
  HeroRoute route{*this};
  creatures::BonusHop bonusHop{*this};
  creatures::BossPortal bossPortal{*this};
  creatures::Potion potion{*this};
  std::vector<world::RoomItem*> itemsNearby;  // kept to avoid reallocation
};

}  // namespace creatures

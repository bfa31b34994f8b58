#pragma once
#include "engine/core/Colour.h"
#include "engine/scene/Routine.h"
#include "game/config/MonsterType.h"
#include "game/creatures/monsters/Hunter.h"
#include "game/creatures/monsters/RoomMonsters.h"

namespace creatures {

// A boss or a member of a pack. The base class knows how it hunts the hero.
//
// It attacks with any skill that is ready, or else with a basic attack. When it dies, the hero is rewarded, and its
// body disappears. A boss has no pack and never staggers, and its body stays where it fell.
class BaseMonster : public Hunter {
 public:
  static void Describe(engine::Description<BaseMonster>& d);

  config::MonsterClass MonsterClass() const { return monsterClass; }
  config::MonsterType MonsterType() const { return type; }
  engine::Colour Colour() const { return colour; }  // signature colour of a boss
  bool isBoss = false;                              // set by the code that spawns it
  // Returns the room's list for this kind of monster.
  virtual RoomMonsters::List& ListIn(RoomMonsters& room) const { return room.ordinaryMonsters; }

  // Size
  virtual bool IsVisibleOverWalls() const { return isBoss; }  // tall enough to be seen over any obstacle
  float AvoidanceRadius() const override;                     // covers its whole body, unlike `Radius`

  // Distances from the hero, from centre to centre
  float MinHeroDistance() const;  // if the hero is closer, they step back, because one would hide the other
  float AttackDistance(float reach) const override;

  void Spawn(world::Room& room) override;
  void ContinueFight();  // for a boss, after the hero was resurrected

  // Attacks
  void AddTargetsNear(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  combat::Area::Targets GetPayloadTargets(const combat::Payload&, combat::AttackPart::TargetingTypes) override;
  bool AttractsLeaps() const override { return isBoss; }
  Attacker::Attack ChooseAttack() override;

  // Hits
  bool CanStagger() const override { return !isBoss; }
  void OnThrownBack(const combat::KnockbackEffect& knockback) override;

  // Death, in this order
  void DieState_Enter() override;  // it falls
  void OnKilled() override;        // the hero is rewarded
  void DeathAnimationEnded();      // a few seconds later: the body has disappeared; that of a boss stays
  bool HasFinishedDying() const { return hasFinishedDying; }

  // Called by the game and the base classes
  void SpawnState_Enter() override;
  void AttachAgent() override;
  void OnPutToPool() override;

 protected:
  virtual void SetUpSounds();

 private:
  float MinAttackDistance() const;
  bool CanUseSkill(const combat::Skill& skill) const;
  engine::Routine StayForAMoment();

  // From its template
  config::MonsterClass monsterClass{};
  config::MonsterType type{};
  float length = 0;  // of an animal's body; 0 if it walks upright
  engine::Colour colour;

  bool hasFinishedDying = false;
};

// What happens to monsters. A service of the session.
struct MonsterEvents {
  engine::Event<BaseMonster&> onKilled;    // the run rewards the hero, and may end the fight
  engine::Event<BaseMonster&> onBodyGone;  // a few seconds later. The run returns the monster to its pool
};

}  // namespace creatures

#pragma once
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/hero/BonusHop.h"
#include "game/creatures/monsters/Surround.h"

namespace combat {
class CreatureFactory;
class PlayerModel;
}  // namespace combat
namespace model {
class Character;
struct Finder;
}  // namespace model
namespace world {
class Portal;
}

namespace creatures {

class Agent;

// The hero. He walks by himself from exit to exit and fights whom he meets. The player chooses his skills, his potion,
// and when he leaves the way. The level follows him by his RoomChanged.
class Player : public BaseCreature {
 public:
  static void Describe(engine::Description<Player>& d);
  Player();
  // Whose body he is in the dungeons: he has the character's numbers, follows his levels and wears his gear.
  void Init(model::Character& character, const combat::CreatureFactory& factory);
  // He knows others, or knows them better. What cools down goes on doing so.
  void RefreshSkillStates(const combat::CreatureFactory& factory);
  combat::PlayerModel* PlayerParameters() const;  // none before Init
  model::Finder LootFinder() const;               // who finds what his run brings

  // What the player's buttons do
  bool TakesOrders() const { return takesOrders; }  // not on his way through a portal
  void UseActiveSkill(const combat::ActiveSkillState& skill);
  void UseActiveItem(const std::string& name);  // "heal" is the only one
  double LastTimeActiveItemUsed = -10;
  void GoToBonusEntrance(world::RoomItem& entrance) { bonusHop.GoTo(entrance); }
  bool DoShowPortalButton() const;
  bool HasScrollsToLose() const;  // by leaving this run
  bool CanOpenPortal() const;     // neither in a boss room nor before he has landed
  void OpenPortal();
  void ExitPortal() { Send(events::ExitPortal); }

  // His life
  void Spawn(world::Room& room) override;
  void ChangeHealth(float delta) override;
  // Behind a screen the way costs him nothing: where he would fall, he gets up, and the player finds him with no less
  // life than he has now.
  void SetWatched(bool value);
  void ForceStop();  // his time is over: he is defeated, but doesn't fall
  void Resurrect();  // where he lies, with full life and all skills ready
  void SoftReset() override;

  // Whom he fights
  void GetPossibleTargets(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  world::ITargetable* GetNextTarget();
  foundation::IPlaceable* Opponent() const override;
  void OnEnemyDiscovered() override;
  creatures::Surround& Surround() { return surround; }  // asked by those who close in on him
  void ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) override;
  void DisplayDamage(const combat::Hit&) override {}  // his life bar tells it
  void SpawnBloodParticle(engine::Vector2) override {}
  float HeightedScale() const override { return 1; }

  // Where he goes
  void FindPath() override;
  float AccelerationSpeed() const override { return 15; }
  CreatureAgentType AgentType() const override { return CreatureAgentType::Player; }
  void AttachAgent() override;
  void PostProcessAstar() override;
  void PostProcessSkills() override;
  bool IsInBossRoom() const;
  bool IsOnHisWay() const;  // in a room where no fight has a result: neither with a boss nor in the tower
  const std::vector<engine::Vector2>& PathHistory() const { return pathHistory; }  // for his companion
  engine::Event<> OnWaypointReached;

  // What his states do
  void OnUpdate() override;
  void SpawnState_Enter() override;
  void SpawnState_Exit() override;
  void IdleState_Enter() override;
  void IdleState_Update() override { CheckForPreparedSkill(); }
  void MoveState_Enter() override;
  void MoveState_Update() override;
  void DieState_Enter() override;
  void PortalState_Enter() override;
  void PortalState_Exit() override;
  void SpecialTransitionState_Enter() override;
  void SpecialTransitionState_Update() override { bonusHop.Update(); }
  void SpecialTransitionState_Exit() override;

 protected:
  void OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) override;

 private:
  void Dress();
  void OnLevelUp();
  bool IsOutOfTheWorld() const;  // in the portal, or on his way through a hole in the floor
  float LifeAfterFall() const;
  void TurnToTarget();
  void UpdateEnemiesDetection(bool reachless);
  void KeepOffEnemy();

  Agent* Goal();
  void OnTargetAgentReachedHandler(Agent* reached);
  void OnAttachedAgentWayPointReachedHandler();
  engine::Routine DeathEndEventInvoker();

  model::Character* character = nullptr;  // of the account, which outlives every run
  BonusHop bonusHop{*this};
  creatures::Surround surround{*this};
  engine::Ref<world::Portal> portal;  // while he is on his way through it
  engine::Connection targetReached, waypointReached;
  std::vector<engine::Vector2> pathHistory;
  std::vector<world::RoomItem*> itemsNearby;  // kept to reuse its memory
  double keepsFacingUntil = 0;                // as he comes through a door
  bool takesOrders = true;
  float unwatchedLife = 0;  // 0: somebody looks
};

}  // namespace creatures

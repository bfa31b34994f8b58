#pragma once
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/hero/BonusHop.h"
#include "game/creatures/monsters/Encirclement.h"

namespace combat {
class CreatureFactory;
class PlayerModel;
}  // namespace combat
namespace model {
class Character;
struct LootRecipient;
}  // namespace model
namespace world {
class Portal;
}

namespace creatures {

class Agent;

// The hero. They walk from exit to exit and fight on their own. The player chooses when to use skills and potions, and
// when to open the portal. The level follows the hero through `RoomChanged`.
class Player : public BaseCreature {
 public:
  static void Describe(engine::Description<Player>& d);
  Player();
  // Ties the hero to a character of the account, and from then on to its stats, level and gear.
  void Init(model::Character& character, const combat::CreatureFactory& factory);
  // Call after skills were learned, upgraded or swapped. Running cooldowns carry on.
  void RefreshSkillStates(const combat::CreatureFactory& factory);
  combat::PlayerModel* PlayerParameters() const;  // null before `Init`
  model::LootRecipient LootRecipient() const;     // the hero's class, level and loot bonuses

  // Player input
  bool AcceptsInput() const { return !IsBetweenRooms(); }  // false in a portal, or jumping to or from a bonus room
  void UseActiveSkill(const combat::ActiveSkillState& skill);
  void UseActiveItem(const std::string& name);  // only "heal" exists
  double LastTimeActiveItemUsed = -10;          // long enough ago for the first potion to be ready
  void GoToBonusEntrance(world::RoomItem& entrance) { bonusHop.GoTo(entrance); }
  bool DoShowPortalButton() const;
  bool HasScrollsToLose() const;  // if the player leaves this run
  bool CanOpenPortal() const;     // not in a boss room, and not while spawning or stunned
  void OpenPortal();
  void ExitPortal() { Send(events::ExitPortal); }

  // Life and death
  void Spawn(world::Room& room) override;
  void ChangeHealth(float delta) override;
  // Call with false while another screen covers the run. The hero can't die then, and has at least as much life as
  // before when the player returns.
  void SetRunVisible(bool value);
  bool IsRunVisible() const { return guaranteedLife == 0; }
  void ForceStop();  // time is up: defeat without a death animation
  void Resurrect();  // on the spot, with full life and all skills ready
  void SoftReset() override;

  // Targeting
  void GetPossibleTargets(combat::Area::Targets& found, engine::Vector2 worldPos, float radius) override;
  world::ITargetable* GetNextTarget();
  foundation::IPlaceable* Opponent() const override;
  void OnEnemyDiscovered() override;
  creatures::Encirclement& Encirclement() { return encirclement; }  // for monsters closing in
  void ApplyBuff(std::shared_ptr<const combat::BuffEffect> effect) override;
  void DisplayDamage(const combat::Hit&) override {}  // the life bar shows it
  void SpawnBloodParticle(engine::Vector2) override {}
  float HeightedScale() const override { return 1; }

  // Movement
  void FindPath() override;
  float AccelerationSpeed() const override { return 15; }
  CreatureAgentType AgentType() const override { return CreatureAgentType::Player; }
  void AttachAgent() override;
  void PostProcessAstar() override;
  void PostProcessSkills() override;
  bool IsInBossRoom() const;
  bool IsInOrdinaryRoom() const;                                                   // not in a boss room or the tower
  const std::vector<engine::Vector2>& PathHistory() const { return pathHistory; }  // for the companion
  engine::Event<> OnWaypointReached;

  // State callbacks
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
  bool IsBetweenRooms() const;
  float LifeAfterFatalHit() const;
  void TurnToTarget();
  void UpdateTarget();
  void UpdateEnemiesDetection();  // attacks the target if it is in reach, otherwise approaches it
  void KeepDistanceFromEnemy();

  Agent* Goal();
  void OnTargetAgentReachedHandler(Agent* reached);
  void OnAttachedAgentWayPointReachedHandler();
  engine::Routine DeathEndEventInvoker();

  model::Character* character = nullptr;  // belongs to the account, which outlives every run
  BonusHop bonusHop{*this};
  creatures::Encirclement encirclement{*this};
  engine::Ref<world::Portal> portal;  // set while the hero goes through it
  engine::Connection targetReached, waypointReached;
  std::vector<engine::Vector2> pathHistory;
  std::vector<world::RoomItem*> itemsNearby;  // kept to avoid reallocation
  double keepsFacingUntil = 0;                // set when going through a door
  float guaranteedLife = 0;                   // life to restore instead of dying; 0 while the run is visible
};

}  // namespace creatures

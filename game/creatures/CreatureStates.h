#pragma once
#include <memory>
#include <string>

#include "game/foundation/StateMachine.h"

namespace creatures {

class BaseCreature;

// Events sent to a creature's state machine
namespace events {
inline constexpr const char* OnLoad = "on_load";
inline constexpr const char* SpawnEnded = "spawn_ended";
inline constexpr const char* SpawnInterrupted = "spawn_interrupted";
inline constexpr const char* Idle = "idle";
inline constexpr const char* Move = "move";
inline constexpr const char* Attack = "attack";
inline constexpr const char* AttackEnded = "attack_ended";
inline constexpr const char* GotHit = "got_hit";
inline constexpr const char* GotHitEnded = "got_hit_ended";
inline constexpr const char* Stun = "stun";
inline constexpr const char* StunEnded = "stun_ended";
inline constexpr const char* Die = "die";
inline constexpr const char* EnterPortal = "enter_portal";
inline constexpr const char* ExitPortal = "exit_portal";
inline constexpr const char* StartBonusHop = "start_bonus_hop";
inline constexpr const char* EndBonusHop = "end_bonus_hop";
}  // namespace events

namespace states {
inline constexpr const char* Load = "LoadState";
inline constexpr const char* Spawn = "SpawnState";
inline constexpr const char* Idle = "IdleState";
inline constexpr const char* Move = "MoveState";
inline constexpr const char* Attack = "AttackState";
inline constexpr const char* GotHit = "GotHitState";
inline constexpr const char* Stun = "StunState";
inline constexpr const char* Die = "DieState";
inline constexpr const char* Portal = "PortalState";      // the hero leaves for the boss
inline constexpr const char* BonusHop = "BonusHopState";  // the hero hops into a bonus room or back
}  // namespace states

// Creates the state machine that all creatures use, with its transitions and the callbacks for each state. Events
// without a transition from the current state are ignored.
std::unique_ptr<foundation::StateMachine> MakeCreatureStates(BaseCreature& creature, std::string name);

}  // namespace creatures

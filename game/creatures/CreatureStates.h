#pragma once
#include <memory>
#include <string>

#include "game/foundation/StateMachine.h"

namespace creatures {

class BaseCreature;

// What happens to a creature.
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
inline constexpr const char* EnterSpecialTransition = "special_transition_state_enter";
inline constexpr const char* ExitSpecialTransition = "special_transition_state_exit";
}  // namespace events

// What it does meanwhile.
namespace states {
inline constexpr const char* Load = "LoadState";
inline constexpr const char* Spawn = "SpawnState";
inline constexpr const char* Idle = "IdleState";
inline constexpr const char* Move = "MoveState";
inline constexpr const char* Attack = "AttackState";
inline constexpr const char* GotHit = "GotHitState";
inline constexpr const char* Stun = "StunState";
inline constexpr const char* Die = "DieState";
inline constexpr const char* Portal = "PortalState";
inline constexpr const char* SpecialTransition = "SpecialTransitionState";
}  // namespace states

// A machine with the states of all who fight: which event leads where, and what the creature does meanwhile. An event
// that a state has no answer to is dropped.
std::unique_ptr<foundation::StateMachine> MakeCreatureStates(BaseCreature& creature, std::string name);

}  // namespace creatures

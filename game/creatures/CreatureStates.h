#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "game/foundation/StateMachine.h"

namespace creatures {

enum class State {
  Load,
  Spawn,
  Idle,
  Move,
  Attack,
  GotHit,
  Stun,
  Die,
  Portal,    // the hero leaves for the boss
  BonusHop,  // the hero hops into a bonus room or back
};

enum class Event {
  OnLoad,
  SpawnEnded,
  SpawnInterrupted,
  Idle,
  Move,
  Attack,
  AttackEnded,
  GotHit,
  GotHitEnded,
  Stun,
  StunEnded,
  Die,
  EnterPortal,
  ExitPortal,
  StartBonusHop,
  EndBonusHop,
};

using StateMachine = foundation::StateMachine<State, Event>;

// What a creature does in one of its states. Functions that it doesn't need stay empty.
struct StateActions {
  std::function<void()> enter, update, exit;  // `update` is called every frame
};
using CreatureActions = std::map<State, StateActions>;

// Creates the state machine of a creature. All creatures have the same states, and the same events lead from one to
// another. An event is ignored if it leads nowhere from the current state.
std::unique_ptr<StateMachine> MakeCreatureStates(std::string name, CreatureActions actions);

}  // namespace creatures

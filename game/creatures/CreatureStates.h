#pragma once
#include <memory>
#include <string>

#include "game/foundation/StateMachine.h"

namespace creatures {

class BaseCreature;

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

// Creates the state machine that all creatures use, with its transitions and the callbacks for each state. Events
// without a transition from the current state are ignored.
std::unique_ptr<StateMachine> MakeCreatureStates(BaseCreature& creature, std::string name);

}  // namespace creatures

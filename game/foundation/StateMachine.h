#pragma once
#include <fmt/format.h>

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/core/Enumeration.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace foundation {

// The name of a state in reports and messages: "MenuState" for `Menu`
template <class StateId>
std::string StateName(StateId state) {
  return std::string(engine::NameOf(state)) + "State";
}

// Is always in one of several states, which decide how it reacts to events. `StateId` and `EventId` are enums. A state
// may raise events and change the state from within. If it does so in `Exit`, the machine first enters the state that
// it is already changing to, and then the other one.
template <class StateId, class EventId>
class StateMachine {
 public:
  // What happens in a state. `Enter` and `Event` return the next state, or null to stay in this one.
  class Behaviour {
   public:
    virtual ~Behaviour() = default;
    virtual std::optional<StateId> Enter(std::optional<StateId> /*previous*/) { return {}; }
    virtual void Exit(StateId /*next*/) {}
    virtual void Service() {}
    virtual std::optional<StateId> Event(EventId /*event*/) { return {}; }
    StateMachine& Parent() const { return *parent; }

   private:
    friend class StateMachine;
    StateMachine* parent = nullptr;
  };

  explicit StateMachine(std::string name) : name(std::move(name)) {}

  void Add(StateId state, std::unique_ptr<Behaviour> behaviour) {
    behaviour->parent = this;
    behaviours.Add(state, std::move(behaviour));
  }

  void ChangeState(StateId newState);
  void Event(EventId event) {
    if (!behaviour) return;
    if (const std::optional<StateId> next = behaviour->Event(event)) ChangeState(*next);
  }
  void Service() {  // called by the owner every frame
    if (behaviour) behaviour->Service();
  }

  const std::string& Name() const { return name; }                      // for analytics
  std::optional<StateId> CurrentState() const { return currentState; }  // null before the first change
  std::string StateName() const { return currentState ? foundation::StateName(*currentState) : std::string(); }

  engine::Event<std::optional<StateId> /*from*/, StateId /*to*/> onStateChanged;

 private:
  void Leave(StateId newState);

  engine::OrderedMap<StateId, std::unique_ptr<Behaviour>> behaviours;
  std::optional<StateId> currentState;
  Behaviour* behaviour = nullptr;  // of the current state
  std::string name;
  int changes = 0;
  bool isLeaving = false;                 // while the current state runs `Exit`
  std::optional<StateId> postponedState;  // that `Exit` has asked for
};

template <class StateId, class EventId>
void StateMachine<StateId, EventId>::ChangeState(StateId newState) {
  if (isLeaving) {  // called by `Exit`
    postponedState = newState;
    return;
  }
  std::optional<StateId> next = newState;
  while (next) {
    newState = *next;
    const std::unique_ptr<Behaviour>* found = behaviours.Find(newState);
    if (!found)
      throw std::out_of_range(
          fmt::format("The given key({}) was not present in the dictionary", foundation::StateName(newState)));

    const std::optional<StateId> oldState = currentState;
    if (behaviour) Leave(newState);
    behaviour = found->get();
    currentState = newState;

    const int change = ++changes;
    onStateChanged.Raise(oldState, newState);
    if (change != changes) return;  // a listener has already changed the state again

    next = behaviour->Enter(oldState);
    if (!next) next = std::exchange(postponedState, {});
  }
}

template <class StateId, class EventId>
void StateMachine<StateId, EventId>::Leave(StateId newState) {
  struct Reset {
    bool& flag;
    ~Reset() { flag = false; }
  };
  isLeaving = true;
  const Reset reset{isLeaving};  // even if `Exit` throws
  behaviour->Exit(newState);
}

}  // namespace foundation

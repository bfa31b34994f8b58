#include "game/foundation/StateMachine.h"

#include <fmt/format.h>

#include <stdexcept>

namespace foundation {

void StateMachine::Add(const std::string& stateName, std::unique_ptr<State> state) {
  state->parent = this;
  states.Add(stateName, std::move(state));
}

void StateMachine::ChangeState(std::string newState, const std::any& args) {
  do {
    std::unique_ptr<State>* next = states.Find(newState);
    if (!next) throw std::out_of_range(fmt::format("The given key({}) was not present in the dictionary", newState));

    const std::string oldState = stateName;
    if (currentState) currentState->Exit(newState, args);
    currentState = next->get();
    stateName = newState;

    const int change = ++changes;
    OnStateChanged.Raise(oldState, newState, args);
    if (change != changes) return;  // a listener has changed the state itself

    newState = currentState->Enter(oldState, args);
  } while (!newState.empty());
}

void StateMachine::Event(const std::string& eventName, const std::any& args) {
  if (!currentState) return;
  const std::string next = currentState->Event(eventName, args);
  if (!next.empty()) ChangeState(next, args);
}

void StateMachine::UIEvent(const std::string& viewName) {
  if (currentState) currentState->UIEvent(viewName);
}

void StateMachine::Service() {
  if (currentState) currentState->Service();
}

}  // namespace foundation

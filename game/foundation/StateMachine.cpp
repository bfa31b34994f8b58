/*
 * Passes events to the current state, whose answer may name the next one. A non-empty answer goes
 * to ChangeState, which loops for as long as Enter names a further state. Before the first change,
 * events and Service do nothing.
 */
#include "game/foundation/StateMachine.h"

#include <fmt/format.h>

#include <stdexcept>

namespace foundation {

void StateMachine::Add(const std::string& stateName, std::unique_ptr<State> state) {
  state->parent = this;
  states.Add(stateName, std::move(state));
}

void StateMachine::ChangeState(std::string newState) {
  do {
    // Looked up before Exit runs, so an unknown name throws while the old state is still current.
    std::unique_ptr<State>* next = states.Find(newState);
    if (!next) throw std::out_of_range(fmt::format("The given key({}) was not present in the dictionary", newState));

    const std::string oldState = stateName;
    if (currentState) currentState->Exit(newState);
    currentState = next->get();
    stateName = newState;

    // If this is change 5 and a listener makes change 6, the numbers differ and Enter is skipped
    // here.
    const int change = ++changes;
    OnStateChanged.Raise(oldState, newState);
    if (change != changes) return;  // a listener has already changed the state again

    newState = currentState->Enter(oldState);
  } while (!newState.empty());
}

void StateMachine::Event(const std::string& eventName) {
  if (!currentState) return;
  const std::string next = currentState->Event(eventName);
  if (!next.empty()) ChangeState(next);
}

void StateMachine::UIEvent(const std::string& viewName) {
  if (currentState) currentState->UIEvent(viewName);
}

void StateMachine::Service() {
  if (currentState) currentState->Service();
}

}  // namespace foundation

/*
 * Runs the states of the game by name. Events go to the current state, which answers with the name
 * of the next state, or with an empty string to stay. ChangeState leaves the old state, tells the
 * listeners and enters the new one, whose Enter can name yet another state in the same way.
 * Presses in the interface reach a state through its bindings, which usually send an event back to
 * the machine.
 */
#include "game/app/StateMachine.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/core/TypeName.h"
#include "game/app/SceneLoaderWithCallbacks.h"
#include "game/foundation/UIView.h"

namespace app {

std::string State::Enter(const std::string&, const std::any&) {
  return {};
}
std::string State::Exit(const std::string&, const std::any&) {
  return {};
}

std::string State::Event(const std::string& name, const std::any&) {
  if (name == CONNECTION_LOST) return "ConnectionLostState";
  if (name == RECONNECT) SceneLoaderWithCallbacks::LoadInit();
  return {};
}

void State::UIEvent(foundation::UIView& sender) {
  const std::string viewName = sender.ViewName();
  // The first binding with the view's name wins; a view without a binding is ignored.
  for (const UIEventTarget& target : bindings) {
    if (target.targetName == viewName) return target.operation(sender);
  }
}

void State::BindEvents(std::initializer_list<const char*> names) {
  for (const char* name : names) {
    // Only the pointer to the name is kept, so the text must live as long as the state, as a
    // literal does. Parent() is called on the press, because Add sets the parent only after
    // construction.
    bindings.push_back({name, [this, name](foundation::UIView&) { Parent().Event(name); }});
  }
}

std::string State::GetStateName() const {
  return std::string(engine::TypeName(typeid(*this)));
}

void StateMachine::Add(std::unique_ptr<State> state) {
  // Taken before the call below, since the state could already be moved from while the arguments
  // are evaluated.
  const std::string className = state->GetStateName();
  Add(className, std::move(state));
}

void StateMachine::Add(const std::string& stateName, std::unique_ptr<State> state) {
  state->parent = this;
  states.Add(stateName, std::move(state));
}

void StateMachine::ChangeState(std::string newState, const std::any& args) {
  do {
    // Looked up before anything changes, so an unknown name throws while the old state is still
    // current and hasn't been left.
    std::unique_ptr<State>* next = states.Find(newState);
    if (!next) throw std::out_of_range(fmt::format("The given key({}) was not present in the dictionary", newState));

    const std::string oldState = stateName;
    if (currentState) currentState->Exit(newState, args);
    currentState = next->get();
    stateName = newState;

    // If this is change 5 and a listener calls ChangeState, the counter is at least 6 afterwards.
    // The outer call then stops, and doesn't enter a state that is no longer current.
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

void StateMachine::UIEvent(foundation::UIView& sender) {
  if (currentState) currentState->UIEvent(sender);
}

void StateMachine::Service() {
  if (currentState) currentState->Service();
}

const std::string& StateMachine::Name() {
  // Found on first use, because typeid in the base constructor would give the base class.
  if (name.empty()) name = engine::TypeName(typeid(*this));
  return name;
}

}  // namespace app

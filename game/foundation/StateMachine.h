#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace foundation {

class StateMachine;

// `Enter` and `Event` return the name of the next state, or an empty string to stay in this one. The result of
// `Exit` is ignored.
class State {
 public:
  virtual ~State() = default;
  virtual std::string Enter(const std::string& /*prevState*/) { return {}; }
  virtual std::string Exit(const std::string& /*nextState*/) { return {}; }
  virtual void Service() {}
  virtual std::string Event(const std::string& /*name*/) { return {}; }
  virtual void UIEvent(const std::string& /*viewName*/) {}  // the view with this name was pressed
  StateMachine& Parent() const { return *parent; }

 private:
  friend class StateMachine;
  StateMachine* parent = nullptr;
};

// Switches to whichever state its states return. States may raise events and change the state from within.
class StateMachine {
 public:
  explicit StateMachine(std::string name) : name(std::move(name)) {}

  void Add(const std::string& stateName, std::unique_ptr<State> state);

  void ChangeState(std::string newState);
  void Event(const std::string& eventName);
  void UIEvent(const std::string& viewName);
  void Service();  // called by the owner every frame

  const std::string& Name() const { return name; }  // for analytics
  State* CurrentState() const { return currentState; }
  const std::string& StateName() const { return stateName; }  // of the current state

  engine::Event<const std::string& /*from*/, const std::string& /*to*/> OnStateChanged;

 private:
  engine::OrderedMap<std::string, std::unique_ptr<State>> states;
  State* currentState = nullptr;
  std::string stateName;
  std::string name;
  int changes = 0;
};

}  // namespace foundation

#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace foundation {

class StateMachine;

// A state answers each step with the name of the state to go to next, or with an empty name to stay.
class State {
 public:
  virtual ~State() = default;
  virtual std::string Enter(const std::string& /*prevState*/) { return {}; }
  virtual std::string Exit(const std::string& /*nextState*/) { return {}; }
  virtual void Service() {}
  virtual std::string Event(const std::string& /*name*/) { return {}; }
  virtual void UIEvent(const std::string& /*viewName*/) {}  // the view of this name was pressed
  StateMachine& Parent() const { return *parent; }

 private:
  friend class StateMachine;
  StateMachine* parent = nullptr;
};

// Follows the names that its states answer with. States may send events and change the state from inside.
class StateMachine {
 public:
  explicit StateMachine(std::string name) : name(std::move(name)) {}

  void Add(const std::string& stateName, std::unique_ptr<State> state);

  void ChangeState(std::string newState);
  void Event(const std::string& eventName);
  void UIEvent(const std::string& viewName);
  void Service();  // once a frame, by its owner

  const std::string& Name() const { return name; }  // for reports
  State* CurrentState() const { return currentState; }
  const std::string& StateName() const { return stateName; }  // under which it was entered

  engine::Event<const std::string& /*from*/, const std::string& /*to*/> OnStateChanged;

 private:
  engine::OrderedMap<std::string, std::unique_ptr<State>> states;
  State* currentState = nullptr;
  std::string stateName;
  std::string name;
  int changes = 0;
};

}  // namespace foundation

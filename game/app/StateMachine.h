#pragma once
#include <any>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"

namespace foundation {
class UIView;
}

namespace app {

class StateMachine;

// A state answers each step with the name of the state to go to next, or with an empty name to stay.
// Derived states handle their own events first and leave the others to their base.
class State : public engine::Listener {
 public:
  static constexpr const char* CONNECTION_LOST = "connection_lost";
  static constexpr const char* RECONNECT = "reconnect";

  virtual ~State() = default;
  virtual std::string Enter(const std::string& prevState, const std::any& args);
  virtual std::string Exit(const std::string& nextState, const std::any& args);
  virtual void Service() {}
  virtual std::string Event(const std::string& name, const std::any& args);

  // Calls what is bound to the sender's name; of several only the first.
  void UIEvent(foundation::UIView& sender);
  std::string GetStateName() const;  // its class name
  StateMachine& Parent() const { return *parent; }

 protected:
  // What the presses of named views do, given in a state's constructor. A state answers before its bases:
  //   Bind<MenuState>({{"Inventory", &MenuState::OnInventory}});
  template <class T>
  void Bind(std::initializer_list<std::pair<const char*, void (T::*)(foundation::UIView&)>> targets);
  // A press of the view of this name sends the event of the same name.
  void BindEvents(std::initializer_list<const char*> names);

 private:
  friend class StateMachine;
  struct UIEventTarget {
    std::string targetName;
    std::function<void(foundation::UIView&)> operation;
  };

  StateMachine* parent = nullptr;
  std::vector<UIEventTarget> bindings;
};

// Follows the names that its states answer with. States may send events and change the state from inside.
class StateMachine {
 public:
  explicit StateMachine(std::string name = {}) : name(std::move(name)) {}
  virtual ~StateMachine() = default;

  void Add(std::unique_ptr<State> state);  // under its class name
  virtual void Add(const std::string& stateName, std::unique_ptr<State> state);

  void ChangeState(std::string newState, const std::any& args = {});
  void Event(const std::string& eventName, const std::any& args = {});
  void UIEvent(foundation::UIView& sender);
  void Service();  // once a frame, by its owner

  const std::string& Name();  // for reports; its class name unless given
  void SetFSMName(std::string value) { name = std::move(value); }
  State* CurrentState() const { return currentState; }
  const std::string& StateName() const { return stateName; }  // under which it was entered
  const engine::OrderedMap<std::string, std::unique_ptr<State>>& States() const { return states; }

  engine::Event<const std::string& /*from*/, const std::string& /*to*/, const std::any& /*args*/> OnStateChanged;

 private:
  engine::OrderedMap<std::string, std::unique_ptr<State>> states;
  State* currentState = nullptr;
  std::string stateName;
  std::string name;
  int changes = 0;
};

template <class T>
void State::Bind(std::initializer_list<std::pair<const char*, void (T::*)(foundation::UIView&)>> targets) {
  auto place = bindings.begin();
  for (const auto& [targetName, operation] : targets) {
    auto call = [this, operation](foundation::UIView& sender) { (static_cast<T*>(this)->*operation)(sender); };
    place = bindings.insert(place, {targetName, std::move(call)}) + 1;
  }
}

}  // namespace app

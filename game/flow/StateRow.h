#pragma once
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/Routine.h"

namespace foundation {
class StateMachine;
}

namespace flow {

constexpr const char* stay = "";  // instead of the next state's name: the current state goes on

// The next state: its name, or a function that returns it.
struct Next {
  Next(const char* name) : name(name) {}
  Next(const char* (*act)()) : act(act) {}
  std::string Resolve() const { return act ? act() : name; }

  const char* name = stay;
  const char* (*act)() = nullptr;  // does something, then returns the name
};

// The state that an event leads to.
struct Transition {
  std::string_view event;
  Next next;
};

// A state of the game. States that have much in common share a base, which is a row as well, and may have a base
// itself:
// - `enter` of the base is called before that of the state, and `exit` after it.
// - Music, buttons and transitions come from the base, unless the state has its own.
// - `routine` and `then` aren't inherited.
struct StateRow {
  std::string_view name;
  std::string_view base{};
  void (*music)() = nullptr;
  std::vector<std::pair<std::string_view, const char*>> buttons{};  // names of views, each with the event it sends
  std::vector<Transition> transitions{};
  void (*enter)() = nullptr;
  engine::Routine (*routine)(engine::Component& host) = nullptr;  // stopped when the state is left
  void (*exit)() = nullptr;
  Next then = stay;  // the state to go on to as soon as this one has been entered
};

// `rows` must outlive the state machine. `host` runs the states' routines.
std::unique_ptr<foundation::StateMachine> MakeStates(const std::vector<StateRow>& rows, engine::Component& host);

}  // namespace flow

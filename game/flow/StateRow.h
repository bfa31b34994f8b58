#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/Routine.h"
#include "game/app/App.h"

namespace flow {

// The next state, or a function that prepares it and returns it.
struct Next {
  Next(app::State state) : state(state) {}
  Next(app::State (*prepare)()) : prepare(prepare) {}
  app::State Resolve() const { return prepare ? prepare() : state; }

  app::State state{};
  app::State (*prepare)() = nullptr;
};

// The state that an event leads to. If that is the current state, it goes on.
struct Transition {
  app::Event event;
  Next next;
};

// A state of the game. States that have much in common share a base, which is a row as well, and may have a base
// itself:
// - `enter` of the base is called before that of the state, and `exit` after it.
// - Music and transitions come from the base, unless the state has its own.
// - `routine` and `then` aren't inherited.
struct StateRow {
  app::State state{};  // not used in a row that is only a base
  const StateRow* base = nullptr;
  void (*music)() = nullptr;
  std::vector<Transition> transitions{};
  void (*enter)() = nullptr;
  engine::Routine (*routine)(engine::Component& host) = nullptr;  // stopped when the state is left
  void (*exit)() = nullptr;
  // The state to go on to as soon as this one has been entered. If it is this one, `routine` starts.
  std::optional<Next> then{};
};

// `rows` must outlive the state machine. `host` runs the states' routines.
std::unique_ptr<app::Flow> MakeStates(const std::vector<StateRow>& rows, engine::Component& host);

}  // namespace flow

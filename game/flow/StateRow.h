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

constexpr const char* stay = "";  // in place of the name of a state

// The state that follows.
struct Next {
  Next(const char* name) : name(name) {}
  Next(const char* (*act)()) : act(act) {}
  std::string Take() const { return act ? act() : name; }

  const char* name = stay;
  const char* (*act)() = nullptr;  // does something, and names it
};

// Where an event leads.
struct Answer {
  std::string_view event;
  Next next;
};

// A state of the game. What it lacks it has from its base, which enters before it and leaves after it.
struct StateRow {
  std::string_view name;
  std::string_view base{};
  void (*music)() = nullptr;
  std::vector<std::pair<std::string_view, const char*>> buttons{};  // which view sends which event
  std::vector<Answer> answers{};
  void (*enter)() = nullptr;
  engine::Routine (*meanwhile)(engine::Component& host) = nullptr;  // ends with the state
  void (*exit)() = nullptr;
  Next then = stay;  // goes on at once
};

// The rows outlive the machine. The host is that of their routines.
std::unique_ptr<foundation::StateMachine> MakeStates(const std::vector<StateRow>& rows, engine::Component& host);

}  // namespace flow

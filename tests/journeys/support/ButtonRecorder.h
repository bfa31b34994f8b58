#pragma once
#include <string>

#include "engine/core/Enumeration.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"

// Replaces a state of the game flow and records which events the buttons send.
struct ButtonRecorder : app::Flow::Behaviour {
  explicit ButtonRecorder(std::string& events) : events(events) {}
  std::optional<app::State> Event(app::Event event) override {
    events += std::string(engine::NameOf(event)) + " ";
    return {};
  }
  std::string& events;
};

#pragma once
#include <string>

#include "game/app/App.h"
#include "game/foundation/StateMachine.h"

// Replaces a state of the game flow and records which buttons are pressed.
struct ButtonRecorder : app::Flow::Behaviour {
  explicit ButtonRecorder(std::string& buttons) : buttons(buttons) {}
  void UIEvent(const std::string& view) override { buttons += view + " "; }
  std::string& buttons;
};

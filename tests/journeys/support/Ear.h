#pragma once
#include <string>

#include "game/foundation/StateMachine.h"

// Replaces a state of the game flow and records which buttons are pressed.
struct Ear : foundation::State {
  explicit Ear(std::string& heard) : heard(heard) {}
  void UIEvent(const std::string& view) override { heard += view + " "; }
  std::string& heard;
};

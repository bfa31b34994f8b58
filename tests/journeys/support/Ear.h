#pragma once
#include <string>

#include "game/foundation/StateMachine.h"

// In place of a state of the game flow: hears which buttons are pressed.
struct Ear : foundation::State {
  explicit Ear(std::string& heard) : heard(heard) {}
  void UIEvent(const std::string& view) override { heard += view + " "; }
  std::string& heard;
};

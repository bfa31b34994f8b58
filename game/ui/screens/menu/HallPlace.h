#pragma once
#include <string>

#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace ui {

// A place of the hall that leads on to a screen. Some wait until the hero has reached their level.
class HallPlace : public View {
 public:
  static void Describe(engine::Description<HallPlace>& d);
  void OnCreate() override;
  static bool IsReached(std::string_view state);
  static std::string FromLevel(std::string_view state);  // as the player reads from when on it is open

 private:
  void Refresh() override;
  std::string WhatWaits() const;  // there, as the player reads it; empty for nothing

  std::string state;
  engine::Ref<engine::Label> line;
};

}  // namespace ui

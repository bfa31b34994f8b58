#pragma once
#include <string>

#include "engine/ui/Label.h"
#include "game/ui/framework/View.h"

namespace ui {

// A place of the hall that leads on to a screen. It is locked while the game has no such state, and while the hero has
// not reached its level.
class HallPlace : public View {
 public:
  static void Describe(engine::Description<HallPlace>& d);
  void OnCreate() override;
  bool KeepsFrom(std::string_view screen) const { return screen == state && !Obstacle().empty(); }

 private:
  void Refresh() override;
  std::string Obstacle() const;   // what keeps the player away, as he reads it; empty for none
  std::string WhatWaits() const;  // what he reads where nothing does

  std::string state;
  int level = 0;
  engine::Ref<engine::Label> line;
};

}  // namespace ui

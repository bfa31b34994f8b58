#pragma once
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// Covers the screen when the hero has died in an ordinary room, and says what would have helped.
class DeathWindow : public ResultWindow {
 public:
  static void Describe(engine::Description<DeathWindow>& d);
  std::string_view WindowName() const override { return "DeathInterface"; }

 private:
  void Refresh() override;

  engine::Ref<engine::Label> line;
};

}  // namespace ui

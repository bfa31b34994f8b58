#pragma once
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// Closes over the hero who has died in a common room. Its template says it all.
class DeathInterface : public ResultWindow {
  void Refresh() override {}
};

}  // namespace ui

#pragma once
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// Closes over the hero who has died in a common room. Who falls again reads what would have helped.
class DeathInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<DeathInterface>& d);
  void Open() override;

 private:
  void Refresh() override;

  engine::Ref<engine::Label> line;
  int falls = 0;
};

}  // namespace ui

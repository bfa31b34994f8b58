#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// Who has beaten the hero, what would make him stronger, and the way back. Once in a fight he may get up again.
class DefeatedInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<DefeatedInterface>& d);

  void Resurrect();

 private:
  void Refresh() override;

  engine::Ref<engine::Label> line;
  engine::Ref<engine::Button> resurrect;
  engine::Ref<engine::Element> select, retry, resume;
};

}  // namespace ui

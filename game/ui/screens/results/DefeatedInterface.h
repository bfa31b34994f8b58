#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// Who has beaten the hero, what would make him stronger, and the way back.
class DefeatedInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<DefeatedInterface>& d);

 private:
  void Refresh() override;

  engine::Ref<engine::Label> line;
  engine::Ref<engine::Button> equipment, skills, craft;
  engine::Ref<engine::Element> select, retry, resume;
};

}  // namespace ui

#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// The texts for a defeat, as terms for `ResultWindow::FormatText`, and the options besides going back.
struct Defeat {
  const char* line = "uilabel_defeatview_defeateddescription";
  const char* timeUpLine = line;  // if time ran out
  bool canRetry = false;          // the same fight
  bool canResume = false;         // the dungeon run; also allows the hero to be resurrected
};

// Shown after a defeat: who beat the hero, how to get stronger, and the way back. The hero can be resurrected once per
// fight.
class DefeatedInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<DefeatedInterface>& d);

  void Show(const Defeat& defeat) { outcome = defeat; }
  void Resurrect();

 private:
  void Refresh() override;

  Defeat outcome;
  engine::Ref<engine::Label> line;
  engine::Ref<engine::Button> resurrect;
  engine::Ref<engine::Element> back, retry, resume;
};

}  // namespace ui

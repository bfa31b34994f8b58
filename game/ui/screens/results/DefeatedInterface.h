#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// How a defeat is told, in terms as `ResultWindow::Told` takes them, and what may follow beside the way back.
struct Defeat {
  const char* line = "uilabel_defeatview_defeateddescription";
  const char* late = line;  // when the time was up
  bool canRetry = false;    // this fight
  bool canResume = false;   // the dungeon; once the hero may also get up again
};

// Who has beaten the hero, what would make him stronger, and the way back. Once in a fight he may get up again.
class DefeatedInterface : public ResultWindow {
 public:
  static void Describe(engine::Description<DefeatedInterface>& d);

  void Show(const Defeat& defeat) { told = defeat; }
  void Resurrect();

 private:
  void Refresh() override;

  Defeat told;
  engine::Ref<engine::Label> line;
  engine::Ref<engine::Button> resurrect;
  engine::Ref<engine::Element> back, retry, resume;
};

}  // namespace ui

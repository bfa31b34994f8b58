#pragma once
#include <string>

#include "engine/ui/Label.h"
#include "game/app/Events.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

class VideoButton;

// What the window says and offers. All texts are terms.
struct Defeat {
  const char* line = "uilabel_defeatview_defeateddescription";        // for `ResultWindow::FormatText`
  const char* timeUpLine = line;                                      // if time ran out
  const char *back = "uilabel_defeatview_button_select", *next = "";  // for the buttons of `ResultWindow`
};

// Shown after a defeat: who beat the hero, what would have helped, how to get stronger, and what to do next.
class DefeatWindow : public ResultWindow {
 public:
  static void Describe(engine::Description<DefeatWindow>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "DefeatedInterface"; }

  void Show(const Defeat& newDefeat) { defeat = newDefeat; }

 private:
  void Refresh() override;
  void LeaveFor(app::Event event);

  Defeat defeat;
  std::string recommendedSkill;  // its ID; may be empty
  engine::Ref<engine::Label> line, advice;
  engine::Ref<VideoButton> resurrect;
  engine::Ref<engine::Object> shortcuts;
};

}  // namespace ui

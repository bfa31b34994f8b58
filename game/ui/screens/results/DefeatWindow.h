#pragma once
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/screens/results/ResultWindow.h"

namespace ui {

// What the player can do after a defeat
enum class AfterDefeat {
  GoBack,  // to the screen where they chose the fight
  Retry,   // fight again, or go back
  Resume,  // go on in the dungeon, or resurrect the hero, once per fight
};

// What the window says and offers. The texts are terms for `ResultWindow::FormatText`.
struct Defeat {
  const char* line = "uilabel_defeatview_defeateddescription";
  const char* timeUpLine = line;  // if time ran out
  AfterDefeat next = AfterDefeat::GoBack;
};

// Shown after a defeat: who beat the hero, what would have helped, how to get stronger, and what to do next.
class DefeatWindow : public ResultWindow {
 public:
  static void Describe(engine::Description<DefeatWindow>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "DefeatedInterface"; }

  void Show(const Defeat& newDefeat) { defeat = newDefeat; }
  void Leave() override;  // by the button that leads back; in the dungeon, asks whether to quit the game
  void Resurrect();
  void Retry() { GoOn(app::Event::DefeatRetry); }

 private:
  void Refresh() override;
  void LeaveFor(app::Event event);

  Defeat defeat;
  std::string recommendedSkill;  // its ID; may be empty
  engine::Ref<engine::Label> line, advice, scrolls;
  engine::Ref<engine::Button> resurrect;
  engine::Ref<engine::Element> back, retry, resume;
  engine::Ref<engine::Object> shortcuts;
};

}  // namespace ui

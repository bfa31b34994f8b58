#pragma once
#include <string>

#include "engine/ui/Element.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Shows how a fight ended. Only its buttons close it. One leads back to where the player chose the fight, the other one
// on to the next fight.
class ResultWindow : public Window {
 public:
  static void Describe(engine::Description<ResultWindow>& d);
  void Leave() override;  // by the button that leads back; without one, asks whether to quit the game
  int LowestOrder() const override { return 25; }  // behind a question that the player hasn't answered yet

 protected:
  // Translates a term in which {0} is the opponent in this location and {1} the name of the location.
  static std::string FormatText(const char* term);
  // The texts are terms. If one is empty, there is no such button. `whyNoNext` disables the one that leads on.
  void ShowButtons(const char* backText, const char* nextText, const char* whyNoNext = "");

 private:
  engine::Ref<engine::Element> back, next;
};

}  // namespace ui

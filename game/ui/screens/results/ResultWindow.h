#pragma once
#include <string>

#include "game/ui/windows/Window.h"

namespace ui {

// Shows how a fight ended. Only its buttons close it. Escape asks whether to quit the game, unless a derived class
// presses one of the buttons instead.
class ResultWindow : public Window {
 public:
  void Leave() override;
  int LowestOrder() const override { return 25; }  // behind a question that the player hasn't answered yet

 protected:
  // Translates a term in which {0} is the opponent in this location and {1} the name of the location.
  static std::string FormatText(const char* term);
};

}  // namespace ui

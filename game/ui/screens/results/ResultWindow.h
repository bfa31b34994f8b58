#pragma once
#include <string>

#include "game/app/Events.h"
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
  // Sends an event that leads on, for example to the next fight. On a floor of the tower, asks first if the bag has no
  // room for the gear that may come.
  static void GoOn(app::Event event);
};

}  // namespace ui

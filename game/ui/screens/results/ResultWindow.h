#pragma once
#include <string>

#include "game/ui/windows/Window.h"

namespace ui {

// Tells how a fight has ended. Only its buttons lead on: who wants to be rid of it is asked whether to leave the game.
class ResultWindow : public Window {
 public:
  void Leave() override;

 protected:
  // A term that speaks of who was fought in this location, {0}, and of the place, {1}.
  static std::string Told(const char* term);
  // A way on that leads back is the main one where there is no other.
  static void ShowWayBack(engine::Object& button, bool isOnlyWay);
};

}  // namespace ui

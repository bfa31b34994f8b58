#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Asks the player to rate the game in the store. Doesn't open if there is no store page, or if the player has already
// been there.
class RatingWindow : public Window {
 public:
  static void Describe(engine::Description<RatingWindow>& d);
  std::string_view WindowName() const override { return "RateusWindows"; }
  void Open() override;
  bool PausesGame() const override { return true; }  // it opens in the middle of a run
  void OnGoRate();

 private:
  void Refresh() override {}
};

}  // namespace ui

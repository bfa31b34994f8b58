#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Asks the player to rate the game in the store. If there is no store page, or the player has already been there, it
// doesn't open and immediately reports that it has closed.
class RatingWindow : public Window {
 public:
  static void Describe(engine::Description<RatingWindow>& d);
  std::string_view WindowName() const override { return "RateusWindows"; }
  void Open() override;
  bool PausesGame() const override { return true; }  // it opens in the middle of a run
  void OnGoRate();
  void OnClosed() override;

 private:
  void Refresh() override {}
};

}  // namespace ui

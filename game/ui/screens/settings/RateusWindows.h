#pragma once
#include "game/ui/windows/Window.h"

namespace ui {

// Asks the player to say in the store how he likes the game. Where there is no page to say it on, or he has been there,
// it does not open, and tells at once that it has closed.
class RateusWindows : public Window {
 public:
  static void Describe(engine::Description<RateusWindows>& d);
  void Open() override;
  bool HoldsGame() const override { return true; }  // it comes in the midst of a run
  void OnGoRate();
  void OnClosed() override;

 private:
  void Refresh() override {}
};

}  // namespace ui

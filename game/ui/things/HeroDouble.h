#pragma once
#include "game/ui/windows/View.h"

namespace ui {

// Lets the figure beside it look like the player's hero, whatever he wears.
class HeroDouble : public View {
 public:
  void OnCreate() override;

 private:
  void Refresh() override;
};

}  // namespace ui

#pragma once
#include "game/ui/windows/View.h"

namespace ui {

// Makes the figure on the same object look like the player's hero, and keeps its gear up to date.
class HeroPreview : public View {
 public:
 private:
  void Refresh() override;
};

}  // namespace ui

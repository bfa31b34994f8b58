#pragma once
#include "game/model/loot/LootInfo.h"
#include "game/ui/controls/ScrolledGrid.h"

namespace ui {

// What can be won, side by side.
class HorizontalLootList : public engine::Component {
 public:
  static void Describe(engine::Description<HorizontalLootList>& d);
  void Refresh(model::LootView won);

 private:
  engine::Ref<ScrolledGrid> things;
};

}  // namespace ui

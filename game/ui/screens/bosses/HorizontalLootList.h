#pragma once
#include "game/model/loot/LootPiece.h"
#include "game/ui/controls/ScrolledGrid.h"

namespace ui {

// A horizontal list of loot.
class HorizontalLootList : public engine::Component {
 public:
  static void Describe(engine::Description<HorizontalLootList>& d);
  void Refresh(model::ShownLoot won);

 private:
  engine::Ref<ScrolledGrid> things;
};

}  // namespace ui

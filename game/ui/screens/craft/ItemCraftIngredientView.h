#pragma once
#include "engine/ui/Label.h"
#include "game/ui/common/CellView.h"

namespace model {
class Resource;
}

namespace ui {

// A crafting material: how much of it the hero has, and how much is needed.
class ItemCraftIngredientView : public engine::Component {
 public:
  static void Describe(engine::Description<ItemCraftIngredientView>& d);
  void Show(const model::Resource& needed, int owned);

 private:
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> name, quantity;
};

}  // namespace ui

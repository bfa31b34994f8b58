#pragma once
#include <memory>
#include <vector>

#include "game/config/CellViews.h"
#include "game/ui/framework/ScrolledGrid.h"

namespace ui {

// What can be won, side by side.
class HorizontalLootList : public engine::Component {
 public:
  using Things = std::vector<std::shared_ptr<const config::ICellItemView>>;

  static void Describe(engine::Description<HorizontalLootList>& d);
  void Refresh(Things won);

 private:
  engine::Ref<ScrolledGrid> things;
};

}  // namespace ui

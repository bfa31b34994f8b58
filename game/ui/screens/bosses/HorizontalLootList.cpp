/*
 * Fills a grid with cells for the loot, then scrolls back to the start, so that new loot isn't
 * shown from the middle.
 */
#include "game/ui/screens/bosses/HorizontalLootList.h"

#include "engine/scene/Description.h"
#include "game/ui/common/CellView.h"

namespace ui {

void HorizontalLootList::Describe(engine::Description<HorizontalLootList>& d) {
  FIELDS(things);
}

void HorizontalLootList::Refresh(model::ShownLoot won) {
  things->ShowEach<CellView>(std::move(won), [](CellView& cell, const auto& item) { cell.Show(item.get()); });
  Owner().Need<engine::ScrollRect>().ScrollTo(0);
}

}  // namespace ui

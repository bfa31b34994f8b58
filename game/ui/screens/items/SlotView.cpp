/*
 * Shows an equipment slot in the CellView on the same object, and its sockets in the views beside
 * it.
 */
#include "game/ui/screens/items/SlotView.h"

#include "engine/scene/Description.h"
#include "game/model/items/Equipment.h"

namespace ui {

void SlotView::Describe(engine::Description<SlotView>& d) {
  FIELDS(sockets);
}

void SlotView::Show(const model::GearSlot& slot, config::PlayerClass wearer, bool hasBetter) {
  auto& cell = Owner().Need<CellView>();
  cell.ShowSlot(slot, wearer);
  cell.SetBetter(hasBetter);
  // The slot needs at least as many sockets as there are views.
  for (size_t i = 0; i < sockets.size(); ++i) sockets[i]->Show(slot.sockets.at(i));
}

}  // namespace ui

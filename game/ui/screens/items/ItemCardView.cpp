/*
 * Shows one piece of gear against the worn one, and hands a press on its button to the
 * ItemChangingWindow above it, which equips the piece.
 */
#include "game/ui/screens/items/ItemCardView.h"

#include "engine/scene/Description.h"
#include "engine/ui/Interface.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/screens/items/ItemChangingWindow.h"

namespace ui {

void ItemCardView::Describe(engine::Description<ItemCardView>& d) {
  FIELDS(equip);
  FUNCTIONS(OnEquipButton);
}

void ItemCardView::Show(std::shared_ptr<model::Gear> newGear, const model::Gear* worn, bool isBetter) {
  // Compared before the move below, so that showing the same piece again doesn't mark the card as
  // new.
  if (gear != newGear) engine::Interface::MarkAsNew(Owner());
  gear = std::move(newGear);
  Owner().Need<GearCard>().Compare(*gear, worn, isBetter);
  SetMain(*equip, isBetter);
}

void ItemCardView::OnEquipButton() {
  Owner().GetInAncestors<ItemChangingWindow>()->Equip(gear);
}

}  // namespace ui

/*
 * Shows on the bag button how many new items there are, or that the bag is full. OnCreate listens
 * to the count and to the cells, as either can change what Refresh writes.
 */
#include "game/ui/screens/ingame/InventoryButtonView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/things/Hero.h"

namespace ui {

namespace {

model::GearInventoryInfo& Bag() {
  return Hero().Inventory;
}

}  // namespace

void InventoryButtonView::Describe(engine::Description<InventoryButtonView>& d) {
  FIELDS(badge, text);
}

void InventoryButtonView::OnCreate() {
  Follow(Bag().NewItems.OnChange);
  Listen(Bag().Cells().OnChange, [this] {
    MarkOld();
    // Cells also change when an item leaves; only an added one makes the sound.
    if (!Bag().Cells().AddedItem().empty())
      app::App::Service<presentation::SoundHandler>().RaiseEvent("Notification_OnNewItem");
  });
}

void InventoryButtonView::Refresh() {
  static const engine::Colour full = engine::Colour::FromHex("#E88A78");
  const int fresh = Bag().NewItems;
  const bool isFull = Bag().IsFull();
  Owner().Need<engine::Panel>().SetEdge(isFull ? full : engine::colours::clear);
  // Full wins over the count: a full bag shows its badge even with nothing new.
  badge->Owner().SetActive(isFull || fresh > 0);
  text->SetText(isFull ? engine::Translate("uilabel_ingameinventorybutton_full") : std::to_string(fresh));
}

}  // namespace ui

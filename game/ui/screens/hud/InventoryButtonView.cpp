/*
 * Shows on the button how the hero's bag stands and plays a sound when something is put into it.
 * The sound hangs on the bag's change signal, while badge and edge are worked out afresh in
 * Refresh.
 */
#include "game/ui/screens/hud/InventoryButtonView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/items/BetterGear.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/common/Hero.h"

namespace ui {

namespace {

model::GearBag& Inventory() {
  return Hero().inventory;
}

}  // namespace

void InventoryButtonView::Describe(engine::Description<InventoryButtonView>& d) {
  FIELDS(badge, text);
}

void InventoryButtonView::OnCreate() {
  Listen(Inventory().Cells().onChange, [] {
    // The signal also comes for changes that add nothing, and these stay silent.
    if (!Inventory().Cells().AddedItem().empty())
      app::App::Service<presentation::SoundHandler>().RaiseEvent("Notification_OnNewItem");
  });
}

void InventoryButtonView::Refresh() {
  static const engine::Colour full = engine::Colour::FromHex("#E88A78");
  const int newItems = model::BetterGear(Inventory(), Hero().equipment).CountNew();
  const bool isFull = Inventory().IsFull();
  Owner().Need<engine::Panel>().SetEdge(isFull ? full : engine::colours::clear);
  // A full bag goes before the count: with three better pieces in it, the badge still says that it
  // is full, and the edge is coloured.
  badge->Owner().SetActive(isFull || newItems > 0);
  text->SetText(isFull ? engine::Translate("uilabel_ingameinventorybutton_full") : std::to_string(newItems));
}

}  // namespace ui

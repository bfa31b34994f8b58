#include "game/ui/screens/ingame/InventoryButtonView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/presentation/sound/SoundHandler.h"

namespace ui {

namespace {

model::GearInventoryInfo& Bag() {
  return app::App::Data().Hero().Inventory;
}

}  // namespace

void InventoryButtonView::Describe(engine::Description<InventoryButtonView>& d) {
  d.Field("badge", &InventoryButtonView::badge);
  d.Field("text", &InventoryButtonView::text);
}

void InventoryButtonView::OnCreate() {
  Listen(app::App::Data().Player().OnCharacterSelected, [this] { FollowBag(); });
  FollowBag();
  Owner().Need<engine::Button>().SetInteractable(app::App::FSM().Has("EquipmentState"));
}

void InventoryButtonView::FollowBag() {
  MarkOld();
  newsChanged = Bag().HasNewItems.OnChange.Connect([this] { MarkOld(); });
  gearChanged = Bag().Cells().OnChange.Connect([this] {
    MarkOld();
    if (!Bag().Cells().AddedItem().empty())
      app::App::Service<presentation::SoundHandler>().RaiseEvent("Notification_OnNewItem");
  });
}

void InventoryButtonView::Refresh() {
  static const engine::Colour full = engine::Colour::FromHex("#E88A78");
  const int fresh = Bag().NewItemsCount();
  const bool isFull = Bag().IsFull();
  Owner().Need<engine::Panel>().SetEdge(isFull ? full : engine::colours::clear);
  badge->Owner().SetActive(isFull || fresh > 0);
  text->SetText(isFull ? engine::Translate("uilabel_ingameinventorybutton_full") : std::to_string(fresh));
}

}  // namespace ui

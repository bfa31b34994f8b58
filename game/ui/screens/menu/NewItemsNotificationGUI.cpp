/*
 * Shows a badge if the bag has new items and the player hasn't opened the inventory since the last
 * one came. The bag knows the first, `isNews` the second.
 */
#include "game/ui/screens/menu/NewItemsNotificationGUI.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"

namespace ui {

void NewItemsNotificationGUI::Describe(engine::Description<NewItemsNotificationGUI>& d) {
  d.Field("badge", &NewItemsNotificationGUI::badge);
}

void NewItemsNotificationGUI::OnCreate() {
  Follow(app::App::FSM().OnStateChanged);
  Listen(app::App::Data().Player().OnCharacterSelected, [this] { FollowBag(); });
  FollowBag();
}

void NewItemsNotificationGUI::FollowBag() {
  MarkOld();
  isNews = true;
  const model::GearInventoryInfo& bag = app::App::Data().Hero().Inventory;
  // Kept in fields, because selecting another character replaces both connections. The second
  // handler holds a reference to this bag.
  newsChanged = bag.HasNewItems.OnChange.Connect([this] { MarkOld(); });
  gearChanged = bag.Cells().OnChange.Connect([this, &bag] {
    // Other changes of the cells, without an added item, leave `isNews` as it was.
    isNews = isNews || !bag.Cells().AddedItem().empty();
    MarkOld();
  });
}

void NewItemsNotificationGUI::Refresh() {
  if (app::App::FSM().StateName() == "InventoryState") isNews = false;
  badge->SetActive(isNews && app::App::Data().Hero().Inventory.HasNewItems);
}

}  // namespace ui

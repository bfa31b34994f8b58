#include "game/ui/screens/menu/NewItemsNotificationGUI.h"

#include <algorithm>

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
  known = 0;
  const model::GearInventoryInfo& bag = app::App::Data().Hero().Inventory;
  newsChanged = bag.HasNewItems.OnChange.Connect([this] { MarkOld(); });
  gearChanged = bag.Cells().OnChange.Connect([this] { MarkOld(); });
}

void NewItemsNotificationGUI::Refresh() {
  const int fresh = app::App::Data().Hero().Inventory.NewItemsCount();
  const bool isThere = app::App::FSM().StateName() == "InventoryState";
  known = isThere ? fresh : std::min(known, fresh);
  badge->SetActive(fresh > known);
}

}  // namespace ui

/*
 * Registers the component classes of the item screens with the engine, in a single call.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/items/AllItemOperationWindow.h"
#include "game/ui/screens/items/AutoActionSettingWindow.h"
#include "game/ui/screens/items/EquipmentScreen.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/screens/items/HeroStatsWindow.h"
#include "game/ui/screens/items/InfoGroup.h"
#include "game/ui/screens/items/InventoryItemInfoWindow.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/screens/items/ItemCardView.h"
#include "game/ui/screens/items/ItemChangingWindow.h"
#include "game/ui/screens/items/ItemSharpeningWindow.h"
#include "game/ui/screens/items/MainStatsView.h"
#include "game/ui/screens/items/ResourceInfoWindow.h"
#include "game/ui/screens/items/ResourceUpgradeWindow.h"
#include "game/ui/screens/items/SlotInfoWindow.h"
#include "game/ui/screens/items/SlotView.h"
#include "game/ui/screens/items/SocketView.h"

// A new component for these screens needs its header above and its name in this list. Rows and
// cells such as ActionCell and OperationRarityBlock are listed beside their windows, because they
// are components of their own. RarityRow is not listed here; those two take over its description
// through Inherit.
void ui::RegisterItems() {
  engine::Register<ActionCell, AllItemOperationWindow, AutoActionSettingWindow, HeroStatsWindow, EquipmentScreen,
                   GearCard, SocketButton, SocketView, InfoGroup, InventoryScreen, InventoryItemInfoWindow,
                   ItemCardView, ItemChangingWindow, ItemSharpeningWindow, OperationRarityBlock, MainStatsView,
                   ResourceInfoWindow, ResourceUpgradeWindow, SharpeningLine, SlotInfoWindow, SlotView>();
}

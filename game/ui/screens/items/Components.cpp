#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/items/AllItemOperationView.h"
#include "game/ui/screens/items/AutoActionSettingView.h"
#include "game/ui/screens/items/CharacterMoreInfoView.h"
#include "game/ui/screens/items/EquipmentInterface.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/screens/items/GemViewSmall.h"
#include "game/ui/screens/items/InfoVerticalListView.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/items/InventoryItemInfoView.h"
#include "game/ui/screens/items/ItemCardView.h"
#include "game/ui/screens/items/ItemChangingView.h"
#include "game/ui/screens/items/ItemSharpeningView.h"
#include "game/ui/screens/items/PlayerAttributesView.h"
#include "game/ui/screens/items/ResourceInfoView.h"
#include "game/ui/screens/items/ResourceUpgradeView.h"
#include "game/ui/screens/items/SlotInfoView.h"
#include "game/ui/screens/items/SlotView.h"

void ui::RegisterItems() {
  engine::Register<ActionCell, AllItemOperationView, AutoActionSettingView, CharacterMoreInfoView, EquipmentInterface,
                   GearCard, GemViewBig, GemViewSmall, InfoVerticalListView, InventoryInterface, InventoryItemInfoView,
                   ItemCardView, ItemChangingView, ItemSharpeningView, OperationRarityBlock, PlayerAttributesView,
                   ResourceInfoView, ResourceUpgradeView, SharpeningLine, SlotInfoView, SlotView>();
}

/*
 * Hands the component classes of the screens to engine::Register, one call for each folder whose
 * headers are included here. The calls pass nothing to each other and keep no state in this
 * function. A further component needs two entries: the include of its header and its class name in
 * the call of its folder. A name that no included header declares stops the build, whereas a
 * header whose class isn't listed compiles without complaint and leaves that class out of these
 * calls.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/craft/CraftQuickInfoView.h"
#include "game/ui/screens/craft/CraftResultView.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/craft/GemInfoView.h"
#include "game/ui/screens/craft/GemUpgradeView.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/screens/craft/GemsSelectionView.h"
#include "game/ui/screens/craft/ItemCraftIngredientView.h"
#include "game/ui/screens/ingame/ActiveItemView.h"
#include "game/ui/screens/ingame/ActiveSkillsPanel.h"
#include "game/ui/screens/ingame/BossConditionView.h"
#include "game/ui/screens/ingame/CooldownButton.h"
#include "game/ui/screens/ingame/DamageLabel.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"
#include "game/ui/screens/ingame/FooterView.h"
#include "game/ui/screens/ingame/HeaderView.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/InventoryButtonView.h"
#include "game/ui/screens/ingame/KillingSpreeView.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/ingame/PortalCurrencyView.h"
#include "game/ui/screens/ingame/TowerFloorTitleView.h"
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
#include "game/ui/screens/loading/Dust.h"
#include "game/ui/screens/loading/PortalDiscs.h"
#include "game/ui/screens/loading/StoneWall.h"
#include "game/ui/screens/loading/Torch.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/menu/HallPlace.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/menu/NewsBadge.h"
#include "game/ui/screens/menu/PlayerInterface.h"
#include "game/ui/screens/offers/InAppLoading.h"
#include "game/ui/screens/offers/InmenuSpecialOffersPreviewHolder.h"
#include "game/ui/screens/offers/ProductFigure.h"
#include "game/ui/screens/offers/ShortageView.h"
#include "game/ui/screens/offers/SpecialOfferView.h"
#include "game/ui/screens/places/BossCardView.h"
#include "game/ui/screens/places/HorizontalLootList.h"
#include "game/ui/screens/places/InvasionPortalsInterface.h"
#include "game/ui/screens/places/MazeInterface.h"
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"
#include "game/ui/screens/quests/TaskDataView.h"
#include "game/ui/screens/results/DeathInterface.h"
#include "game/ui/screens/results/DefeatedInterface.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/screens/results/OfflineProgressView.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryInterface.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"
#include "game/ui/screens/shop/ConfirmBuyWindow.h"
#include "game/ui/screens/shop/Pile.h"
#include "game/ui/screens/shop/ShopAdCardView.h"
#include "game/ui/screens/shop/ShopCurrencyCardView.h"
#include "game/ui/screens/shop/ShopDownPanel.h"
#include "game/ui/screens/shop/ShopInterface.h"
#include "game/ui/screens/shop/ShopItemCardView.h"
#include "game/ui/screens/shop/SpecialShopProductCardView.h"
#include "game/ui/screens/skills/SkillCardView.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillInfoView.h"
#include "game/ui/screens/skills/SkillPicture.h"
#include "game/ui/screens/skills/SkillPurchaseButton.h"
#include "game/ui/screens/skills/SkillSlot.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/screens/tower/TowerDoor.h"
#include "game/ui/screens/tower/TowerFloorView.h"
#include "game/ui/screens/tower/TowerInterface.h"
#include "game/ui/screens/tower/TowerLevelView.h"
#include "game/ui/screens/tower/TowerWall.h"

// The qualified name compiles only because a header has already declared RegisterScreens in
// namespace ui. It also places the body in the scope of ui, which is why the class names need no
// prefix. Within each call the names are sorted by character code, with capitals before small
// letters: GemView stands before GemsSelectionView because V sorts before s.
void ui::RegisterScreens() {
  // Eight headers and eight classes: here the two lists match name by name, so a forgotten entry
  // shows up by counting. The same holds for the folders loading, menu, places, quests, results,
  // settings, shop, skills and tower.
  engine::Register<CraftQuickInfoView, CraftResultView, CraftView, GemInfoView, GemUpgradeView, GemView,
                   GemsSelectionView, ItemCraftIngredientView>();
  // This folder has 14 headers but 15 classes. No header in the list is named after
  // BuffNotificationView, so its declaration arrives through another include. Check for such
  // classes before removing an include that seems to be unused.
  engine::Register<ActiveItemView, ActiveSkillsPanel, BossConditionView, BuffNotificationView, CooldownButton,
                   DamageLabel, DamagePopupCanvas, FooterView, HeaderView, IngameInterface, InventoryButtonView,
                   KillingSpreeView, NotificationsView, PortalCurrencyView, TowerFloorTitleView>();
  // Seventeen headers bring 21 classes here. ActionCell, GemViewBig, OperationRarityBlock and
  // SharpeningLine are the four without a header of their own name in the list; they still have to
  // be named in the call like the others.
  engine::Register<ActionCell, AllItemOperationView, AutoActionSettingView, CharacterMoreInfoView, EquipmentInterface,
                   GearCard, GemViewBig, GemViewSmall, InfoVerticalListView, InventoryInterface, InventoryItemInfoView,
                   ItemCardView, ItemChangingView, ItemSharpeningView, OperationRarityBlock, PlayerAttributesView,
                   ResourceInfoView, ResourceUpgradeView, SharpeningLine, SlotInfoView, SlotView>();
  engine::Register<Dust, PortalDiscs, StoneWall, Torch>();
  engine::Register<CharacterSelectionWindow, HallPlace, MenuView, NewsBadge, PlayerInterface>();
  engine::Register<BossCardView, HorizontalLootList, InvasionPortalsInterface, MazeInterface>();
  // Two of these names are easily confused: the card has "Offer" and the holder has "Offers" in
  // the middle. Only the holder has a header of its own name in the list.
  engine::Register<InAppLoading, InmenuSpecialOfferPreviewCardView, InmenuSpecialOffersPreviewHolder, ProductFigure,
                   ShortageView, SpecialOfferView>();
  engine::Register<DailyQuestAndAchievementView, TaskDataView>();
  engine::Register<DeathInterface, DefeatedInterface, LevelUpView, OfflineProgressView, RunScreens, VictoryInterface>();
  engine::Register<GDPRWindow, LanguageWindow, SettingsInterfaceScreen>();
  engine::Register<ConfirmBuyWindow, Pile, ShopAdCardView, ShopCurrencyCardView, ShopDownPanel, ShopInterface,
                   ShopItemCardView, SpecialShopProductCardView>();
  engine::Register<SkillCardView, SkillHandle, SkillInfoView, SkillPicture, SkillPurchaseButton, SkillSlot,
                   SkillsInterface>();
  // The folder decides which call a class belongs to, not its name. TowerFloorTitleView is
  // therefore registered with the ingame classes, and GemViewSmall with those of items rather than
  // craft.
  engine::Register<TowerDoor, TowerFloorView, TowerInterface, TowerLevelView, TowerWall>();
}

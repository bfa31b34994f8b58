#include "game/ui/screens/items/InventoryItemInfoView.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/model/items/Workshop.h"
#include "game/ui/screens/craft/CraftResultView.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Stuff.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"

namespace ui {

void InventoryItemInfoView::Describe(engine::Description<InventoryItemInfoView>& d) {
  FIELDS(card, worn, price);
  OPERATIONS(Equip, Sell, Recycle);
}

void InventoryItemInfoView::OnCreate() {
  Follow(Hero().Equipment.EquipChangeAction);
  Follow(Hero().Inventory.Cells().OnChange);
}

void InventoryItemInfoView::Show(std::shared_ptr<model::Gear> chosen) {
  gear = std::move(chosen);
  gear->IsViewedByPlayer.SetValue(true);
}

void InventoryItemInfoView::Refresh() {
  const auto carried = Hero().Inventory.Gears();
  if (std::ranges::find(carried, gear) == carried.end()) return Close();
  const model::SlotInfo& slot = Hero().Equipment.At(gear->Slot);
  card->Compare(*gear, slot.Held().get());
  price->Show(config::CurrencyEnum::Soft, model::CraftStuff(Stuff()).GetSellPrice(*gear));
  worn->Owner().SetActive(slot.Held() != nullptr);
  worn->ShowWorn(slot, Hero().Class);
}

void InventoryItemInfoView::Equip() {
  model::Workshop(Hero()).Wear(gear);
  Close();
}

void InventoryItemInfoView::Sell() {
  AskIfPrecious("sell", [this] {
    model::Workshop(Hero()).SellItem(gear);
    Close();
    Gui().Notify(TextNotificationType::SellSuccess);
  });
}

void InventoryItemInfoView::Recycle() {
  AskIfPrecious("recycle", [this] {
    const auto gained = model::Workshop(Hero()).RecycleItem(gear);
    Close();
    Gui().ShowPopup<CraftResultView>(model::LootView(gained.begin(), gained.end()),
                                     TextNotificationType::RecycleSuccess);
  });
}

// Legendary gear is only sold or recycled after confirmation.
void InventoryItemInfoView::AskIfPrecious(const std::string& work, std::function<void()> doIt) {
  if (gear->Rarity() < config::RarityEnum::Legendary) return doIt();
  const std::string text = "uilabel_inventoryitemview_";
  Gui().ShowPopup<MessageWindowView>(MessageWindow{.Title = text + work + "confirm",
                                                   .Description = text + work + "notification_description",
                                                   .ConfirmButtonText = text + "button_" + work,
                                                   .CancelButtonText = "cancel",
                                                   .OnConfirm = std::move(doIt),
                                                   .OnCancel = [] {},
                                                   .isDangerous = true});
}

}  // namespace ui

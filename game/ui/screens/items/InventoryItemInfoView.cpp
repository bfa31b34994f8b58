/*
 * Shows a piece of gear beside what the hero wears in its slot, and equips, sells or recycles it.
 * Show has to come first, since Refresh and the operations work on the gear that it stores. Sell
 * and Recycle hand their work to AskIfPrecious as a callback, which runs at once or after the
 * player confirms.
 */
#include "game/ui/screens/items/InventoryItemInfoView.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/model/items/Workshop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/screens/craft/CraftResultView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"

namespace ui {

void InventoryItemInfoView::Describe(engine::Description<InventoryItemInfoView>& d) {
  FIELDS(card, worn, price);
  OPERATIONS(Equip, Sell, Recycle);
}

void InventoryItemInfoView::OnCreate() {
  RefreshOn(Hero().Equipment.OnChanged);
  RefreshOn(Hero().Inventory.Cells().OnChange);
}

void InventoryItemInfoView::Show(std::shared_ptr<model::Gear> newGear) {
  gear = std::move(newGear);
  gear->IsViewedByPlayer.SetValue(true);
}

void InventoryItemInfoView::Refresh() {
  const auto carried = Hero().Inventory.Gears();
  // Looks for this very object, not an equal one. Once it has left the inventory there is nothing
  // left to act on, so the window closes.
  if (std::ranges::find(carried, gear) == carried.end()) return Close();
  const model::SlotInfo& slot = Hero().Equipment.At(gear->Slot);
  card->Compare(*gear, slot.Held().get());
  price->Show(config::CurrencyEnum::Soft, model::CraftStuff(Stuff()).GetSellPrice(*gear));
  // With an empty slot the second card is hidden, and the first one gets null above and compares
  // with nothing.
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
    // The gains are kept in a local, because they are shown after this window has closed.
    const auto gained = model::Workshop(Hero()).RecycleItem(gear);
    Close();
    Gui().ShowPopup<CraftResultView>(model::LootView(gained.begin(), gained.end()),
                                     TextNotificationType::RecycleSuccess);
  });
}

// Legendary gear is only sold or recycled after confirmation.
void InventoryItemInfoView::AskIfPrecious(const std::string& operation, std::function<void()> proceed) {
  if (gear->Rarity() < config::RarityEnum::Legendary) return proceed();
  // The operation completes the terms: "sell" gives uilabel_inventoryitemview_sellconfirm,
  // uilabel_inventoryitemview_sellnotification_description and
  // uilabel_inventoryitemview_button_sell.
  const std::string prefix = "uilabel_inventoryitemview_";
  Gui().ShowPopup<MessageWindowView>(MessageWindow{.Title = prefix + operation + "confirm",
                                                   .Description = prefix + operation + "notification_description",
                                                   .ConfirmButtonText = prefix + "button_" + operation,
                                                   .CancelButtonText = "cancel",
                                                   .OnConfirm = std::move(proceed),
                                                   .OnCancel = [] {},
                                                   .isDangerous = true});
}

}  // namespace ui

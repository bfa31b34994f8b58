/*
 * Compares a carried piece of gear with the one worn in the same slot, and lets the player equip,
 * sell or recycle it. Show stores the gear that the rest works on, so it must run before Refresh.
 * Each operation changes the hero through a Workshop and then closes the window. For sale and
 * recycling this happens in a callback, which AskIfPrecious calls directly or leaves to a
 * confirmation window.
 */
#include "game/ui/screens/items/InventoryItemInfoWindow.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/model/items/Workshop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/craft/CraftResultWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

void InventoryItemInfoWindow::Describe(engine::Description<InventoryItemInfoWindow>& d) {
  FIELDS(card, worn, price, equip);
  FUNCTIONS(Equip, Sell, Recycle);
}

void InventoryItemInfoWindow::Show(std::shared_ptr<model::Gear> newGear) {
  gear = std::move(newGear);
  gear->isViewedByPlayer.SetValue(true);
}

void InventoryItemInfoWindow::Refresh() {
  const auto carried = Hero().inventory.Gears();
  // The comparison is by pointer, so the window closes as soon as this piece is gone, even if a
  // similar one is carried.
  if (std::ranges::find(carried, gear) == carried.end()) return Close();
  const model::GearSlot& slot = Hero().equipment.At(gear->slot);
  // Null if nothing is worn there, in which case the worn card is hidden below.
  card->Compare(*gear, slot.Held().get());
  price->Show(config::CurrencyEnum::Soft, model::ItemPrices(Tables()).GetSellPrice(*gear));
  worn->Owner().SetActive(slot.Held() != nullptr);
  worn->ShowWorn(slot, Hero().playerClass);
  // Decided anew at each refresh, because it depends on what the hero wears.
  SetMain(*equip, Hero().equipment.IsBeatenBy(*gear));  // it looks like a recommendation
}

void InventoryItemInfoWindow::Equip() {
  model::Workshop(Hero()).Wear(gear);
  Close();
}

void InventoryItemInfoWindow::Sell() {
  AskIfPrecious("sell", [this] {
    model::Workshop(Hero()).SellItem(gear);
    Close();
    Gui().Notify("uilabel_textnotification_sellsuccess");
  });
}

void InventoryItemInfoWindow::Recycle() {
  AskIfPrecious("recycle", [this] {
    // Recycling comes before closing, and its result outlives the window's closing as a local for
    // the next window.
    const auto gained = model::Workshop(Hero()).RecycleItem(gear);
    Close();
    Gui().ShowPopup<CraftResultWindow>(model::ShownLoot(gained.begin(), gained.end()),
                                       "uilabel_textnotification_recyclesuccess");
  });
}

// Legendary gear is only sold or recycled after confirmation.
void InventoryItemInfoWindow::AskIfPrecious(const std::string& operation, std::function<void()> proceed) {
  // Rarities below Legendary skip the question, so proceed runs before this method returns.
  if (gear->Rarity() < config::RarityEnum::Legendary) return proceed();
  // Common start of the terms: with "recycle" the title becomes
  // uilabel_inventoryitemview_recycleconfirm and the button
  // uilabel_inventoryitemview_button_recycle.
  const std::string prefix = "uilabel_inventoryitemview_";
  Gui().ShowPopup<MessageWindow>(Message{.title = prefix + operation + "confirm",
                                         .description = prefix + operation + "notification_description",
                                         .confirmButtonText = prefix + "button_" + operation,
                                         .cancelButtonText = "cancel",
                                         .onConfirm = std::move(proceed),
                                         .onCancel = [] {},
                                         .isDangerous = true});
}

}  // namespace ui

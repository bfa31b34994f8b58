/*
 * Lists the inventory's gear for one slot beside what the slot holds, and lets the player swap or
 * remove it. Refresh(), Unequip() and OnClosed() read slotType, so Show() has to set it first.
 * Refresh() gives each card its piece, and a card's button leads back to Equip(). Equip() and
 * Unequip() change the model through Workshop and leave the widgets alone.
 */
#include "game/ui/screens/items/ItemChangingWindow.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/texts/TermKeys.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/items/ItemCardView.h"

namespace ui {

using engine::Translate;

namespace {

// Inline icons of the gems in the slot
std::string GemsOf(const model::GearSlot& slot) {
  std::string gems;
  for (const model::Socket& socket : slot.sockets) {
    // Empty sockets are skipped, so a slot without gems gives an empty string, and Refresh() then
    // leaves the line about gems blank.
    if (const auto& gem = socket.socketedStone.Value()) gems += fmt::format("<sprite name=\"{}\"/>", IconOf(*gem));
  }
  return gems;
}

}  // namespace

void ItemChangingWindow::Describe(engine::Description<ItemChangingWindow>& d) {
  FIELDS(title, count, noItemsLabel, inventory, currentItem, unequipButton, gems);
  FUNCTIONS(Unequip);
}

void ItemChangingWindow::Open() {
  Window::Open();
  inventory->ScrollIntoView(0);
}

void ItemChangingWindow::OnClosed() {
  Hero().inventory.SetViewed(slotType);
}

void ItemChangingWindow::Show(config::GearTypeEnum type) {
  slotType = type;
}

void ItemChangingWindow::Refresh() {
  const model::GearSlot& slot = Hero().equipment.At(slotType);
  auto gears = Hero().inventory.Gears();
  std::erase_if(gears, [this](const auto& gear) { return gear->slot != slotType; });
  // Pieces of equal power keep their inventory order, so ties don't depend on the sorting
  // algorithm.
  std::ranges::stable_sort(gears, std::ranges::greater(), [&slot](const auto& gear) { return slot.PowerOf(*gear); });

  title->SetText(Translate(presentation::LKeys::KeyOf(slotType)));
  count->SetText(gears.empty() ? "" : Translate("uilabel_itemchangingview_countformat", gears.size()));
  noItemsLabel->Owner().SetActive(gears.empty());
  currentItem->ShowWorn(slot, Hero().playerClass);
  unequipButton->SetDisabledReason(slot.Held() ? "" : "uilabel_textnotification_freeplace");
  const std::string gemIcons = GemsOf(slot);
  gems->SetText(gemIcons.empty() ? "" : Translate("uilabel_itemchangingview_gemsstay", gemIcons));

  // The lambda holds its own copy of worn, so the raw pointer for the cards stays valid while they
  // are filled. It's null if the slot is empty.
  const auto worn = slot.Held();
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  inventory->ShowEach<ItemCardView>(std::move(gears), [worn, better](ItemCardView& card, const auto& gear) {
    card.Show(gear, worn.get(), better.Has(gear.get()));
  });
}

void ItemChangingWindow::Equip(const std::shared_ptr<model::Gear>& gear) {
  model::Workshop(Hero()).Wear(gear);
}

void ItemChangingWindow::Unequip() {
  model::Workshop(Hero()).TakeOff(slotType);
}

}  // namespace ui

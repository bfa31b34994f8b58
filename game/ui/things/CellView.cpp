/*
 * Fills one square with the look of a thing. Show clears the cell, then sets colours, picture and
 * name, and leaves level and amount to ShowNumbers. A sold item takes a detour through ShowSold,
 * which calls Show again for the item inside and then writes over the result. Watches on amount
 * and viewed state last until the next Clear.
 */
#include "game/ui/things/CellView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/loot/LootInfo.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/things/Icons.h"
#include "game/ui/things/Names.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void CellView::Describe(engine::Description<CellView>& d) {
  FIELDS(icon, number, grade, sharpness, chosen, better, unseen, marksNew);
  OPERATIONS(Tell);
}

// The cast for sold items comes before Clear because ShowSold comes back here with the inner item.
// A null thing leaves the cleared cell.
void CellView::Show(const config::ICellItemView* thing, bool isBetter) {
  if (const auto* sold = dynamic_cast<const model::SoldItem*>(thing)) return ShowSold(*sold);
  Clear();
  if (!thing) return;
  const presentation::RarityLook& look = presentation::LookOf(thing->Rarity());
  auto& panel = Owner().Need<engine::Panel>();
  panel.SetEdge(look.edge);
  panel.SetFill(look.top, look.bottom);
  icon->SetIcon(IconOf(*thing));
  const auto* item = dynamic_cast<const model::Item*>(thing);
  name = item ? fmt::format("{} · {}", NameOf(*thing), KindOf(*item)) : NameOf(*thing);
  better->SetActive(isBetter);
  ShowNumbers(*thing);
  const auto* gear = dynamic_cast<const model::Gear*>(thing);
  if (gear && marksNew) Watch(gear->IsViewedByPlayer, [this](bool isKnown) { unseen->SetActive(!isKnown); });
}

// Show has to run first: its Clear would reset the faded icon and both texts.
void CellView::ShowSold(const model::SoldItem& sold) {
  constexpr float faded = 0.35f;
  Show(sold.Thing.get());
  icon->SetAlpha(faded);
  grade->SetText(engine::Translate("uilabel_shopview_shopitemcard_sold"));
  number->SetText(fmt::format("<sprite name=\"gold\"/> {}", presentation::NumberFormatter::Format(sold.Gold)));
}

void CellView::ShowNumbers(const config::ICellItemView& thing) {
  const auto* levelled = dynamic_cast<const config::ICellLevelItemView*>(&thing);
  const auto* stack = dynamic_cast<const config::ICellQuantityItemView*>(&thing);
  // A level takes the bottom right corner unless an amount needs it. A stack of 12 at level 3 has
  // 3 in grade and ×12 in number. Level 0 is not written.
  if (levelled && levelled->Level() > 0) (stack ? grade : number)->SetText(std::to_string(levelled->Level()));
  if (!stack) return;
  Watch(stack->QuantityModel(),
        [this](int amount) { number->SetText("×" + presentation::NumberFormatter::Format(amount)); });
}

void CellView::ShowEmptySlot(std::string_view picture) {
  constexpr float faint = 0.2f;
  Clear();
  icon->SetIcon(picture);
  icon->SetGrey(true);
  icon->SetAlpha(faint);
}

void CellView::ShowSlot(const model::SlotInfo& slot, config::PlayerClass wearer) {
  slot.Held() ? Show(slot.Held().get()) : ShowEmptySlot(IconOf(slot.SlotType, wearer));
  // Has to follow the line above, since both branches clear the label. The sharpness belongs to
  // the slot, so it appears even with nothing worn.
  SetSharpness(slot.Quality);
}

void CellView::SetSharpness(int steps) {
  sharpness->SetText(steps > 0 ? fmt::format("+{}", steps) : "");
}

void CellView::Tell() {
  // The name is empty after Clear and ShowEmptySlot, so such cells stay silent.
  if (!name.empty()) Owner().GetAbove<GuiManager>()->Notify(name, icon->Name());
}

void CellView::Clear() {
  // Ends the watches of the previous thing, which would otherwise keep writing into a reused cell.
  // The chosen mark is not reset here.
  StopListening();
  name.clear();
  auto& panel = Owner().Need<engine::Panel>();
  panel.SetEdge(engine::colours::clear);
  panel.SetFill(engine::colours::clear, engine::colours::clear);
  icon->SetIcon("");
  icon->SetGrey(false);
  icon->SetAlpha(1);
  for (auto* label : {&number, &grade, &sharpness}) (*label)->SetText("");
  better->SetActive(false);
  unseen->SetActive(false);
}

}  // namespace ui

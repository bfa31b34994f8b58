/*
 * Fills a square cell from an item: colours by rarity, an icon, and labels for level and quantity.
 * Each way of filling it starts with Clear, because the later steps only set what applies to the
 * new contents. Show unwraps a discarded item, shows the piece inside and then marks it as sold or
 * recycled. It also keeps the name that ShowName later passes to the GuiManager.
 */
#include "game/ui/common/CellView.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/Equipment.h"
#include "game/model/loot/LootPiece.h"
#include "game/presentation/RarityLook.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void CellView::Describe(engine::Description<CellView>& d) {
  FIELDS(icon, number, grade, sharpness, chosen, better, unseen, marksNew, isExact);
  FUNCTIONS(ShowName);
}

void CellView::Show(const config::ICellContent* item, bool isBetter) {
  const auto* discarded = dynamic_cast<const model::DiscardedItem*>(item);
  // From here on, item is the piece inside the wrapper. If that is null, the cell stays empty as
  // well.
  if (discarded) item = discarded->item.get();
  Clear();
  if (!item) return;
  const presentation::RarityLook& look = presentation::LookOf(item->Rarity());
  auto& panel = Owner().Need<engine::Panel>();
  panel.SetEdge(look.edge);
  panel.SetFill(look.top, look.bottom);
  icon->SetIcon(IconOf(*item));
  const auto* inventoryItem = dynamic_cast<const model::Item*>(item);
  name = inventoryItem ? fmt::format("{} · {}", NameOf(*item), KindOf(*inventoryItem)) : NameOf(*item);
  better->SetActive(isBetter);
  ShowNumbers(*item);
  const auto* gear = dynamic_cast<const model::Gear*>(item);
  unseen->SetActive(gear && marksNew && !gear->isViewedByPlayer);
  // This comes last, because it replaces the level or quantity that ShowNumbers wrote.
  if (discarded) MarkDiscarded(discarded->gold);
}

// A stack of 5 at level 3 shows 3 in grade and ×5 in number, while a single item at level 3 shows
// 3 in number. Level 0 isn't shown.
void CellView::ShowNumbers(const config::ICellContent& item) {
  const auto* levelled = dynamic_cast<const config::ICellLevel*>(&item);
  const auto* stack = dynamic_cast<const config::ICellQuantity*>(&item);
  if (levelled && levelled->Level() > 0) {
    const auto& label = stack ? grade : number;
    label->SetText(std::to_string(levelled->Level()));
  }
  if (!stack) return;
  const int amount = stack->Quantity();
  number->SetText("×" + (isExact ? std::to_string(amount) : presentation::NumberFormatter::Format(amount)));
}

void CellView::MarkDiscarded(int gold) {
  constexpr float faded = 0.35f;
  icon->SetAlpha(faded);
  const bool wasRecycled = gold == 0;
  // A price of 0 means recycled, and grade then keeps what ShowNumbers wrote.
  if (wasRecycled) return number->SetText("<sprite name=\"recycle\"/>");
  grade->SetText(engine::Translate("uilabel_shopview_shopitemcard_sold"));
  number->SetText(fmt::format("<sprite name=\"gold\"/> {}", presentation::NumberFormatter::Format(gold)));
}

void CellView::ShowEmptySlot(std::string_view iconName) {
  constexpr float faint = 0.2f;
  // Clear resets grey and alpha, so it has to run before they are set.
  Clear();
  icon->SetIcon(iconName);
  icon->SetGrey(true);
  icon->SetAlpha(faint);
}

void CellView::ShowSlot(const model::GearSlot& slot, config::PlayerClass wearer) {
  if (slot.Held())
    Show(slot.Held().get());
  else
    ShowEmptySlot(IconOf(slot.slotType, wearer));
  // Both calls above clear this label, so it is set after them. An empty slot shows its sharpness
  // too.
  SetSharpness(slot.sharpness);
}

void CellView::SetSharpness(int steps) {
  sharpness->SetText(steps > 0 ? fmt::format("+{}", steps) : "");
}

void CellView::ShowName() {
  if (!name.empty()) Owner().GetInAncestors<GuiManager>()->Notify(name, icon->Name());
}

// Leaves chosen alone, so a selection survives new contents.
void CellView::Clear() {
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

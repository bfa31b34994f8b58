/*
 * Shows the bag behind the selected tab as a ranked grid, and answers a press with a window or a
 * notice. Refresh refills items from the bag, sorts it and gives the grid a copy padded with
 * nulls, so items itself holds only real things, in the order of their cells. Press, CellOf,
 * LastCell and MarkSeen depend on this. MarkSeen must run before Refresh replaces items, or the
 * things of the old tab would be missed.
 */
#include "game/ui/screens/items/InventoryScreen.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>
#include <utility>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/common/Names.h"
#include "game/ui/screens/craft/GemInfoWindow.h"
#include "game/ui/screens/items/AllItemOperationWindow.h"
#include "game/ui/screens/items/AutoActionSettingWindow.h"
#include "game/ui/screens/items/InventoryItemInfoWindow.h"
#include "game/ui/screens/items/ResourceInfoWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

namespace {

enum class Tab { Equipment, Weapons, Armor, Jewelry, Resources, Consumables };

const model::Bag& InventoryOf(Tab tab) {
  // All tabs for gear read the same bag and differ only in what IsOnTab lets through.
  if (tab == Tab::Resources) return Hero().resources;
  if (tab == Tab::Consumables) return Hero().consumables;
  return Hero().inventory;
}

Tab TabOf(config::GearTypeEnum slot) {
  using enum config::GearTypeEnum;
  if (slot == Weapon || slot == Offhand) return Tab::Weapons;
  return slot == Ring || slot == Amulet ? Tab::Jewelry : Tab::Armor;
}

bool IsOnTab(Tab tab, const model::Item& item) {
  const auto* gear = dynamic_cast<const model::Gear*>(&item);
  // Things other than gear pass on any tab, since the choice of the bag has already sorted them
  // out.
  return !gear || tab == Tab::Equipment || tab == TabOf(gear->slot);
}

// Sort order: first gear that is better than what the hero wears, then gems, then by rarity and level.
auto RankOf(const model::Item& item, const model::BetterGear& better) {
  const auto* levelled = dynamic_cast<const config::ICellLevel*>(&item);
  const bool isGem = dynamic_cast<const model::Gem*>(&item) != nullptr;
  // The first difference decides. Of two pieces that are both no improvement, the rarer one wins
  // whatever its level; at equal rarity, level 12 goes before level 10. Items without a level
  // count as 0.
  return std::tuple(better.Has(&item), isGem, item.Rarity(), levelled ? levelled->Level() : 0);
}

// Tokens have no window of their own, so the hint explains what they are for.
std::string HintFor(Tab tab, const std::vector<std::shared_ptr<model::Item>>& items) {
  if (items.empty()) return Translate("uilabel_inventoryview_empty");
  if (tab != Tab::Consumables) return Translate("uilabel_inventoryview_hint");
  std::string uses;
  for (const auto& item : items) {
    if (!uses.empty()) uses += "\n\n";
    uses += fmt::format("<sprite name=\"{}\"/> {}", IconOf(*item), Translate(item->TypeID() + "_description"));
  }
  return uses;
}

// Ranks each item only once, because the inventory can hold hundreds of them.
void Sort(std::vector<std::shared_ptr<model::Item>>& items, const model::BetterGear& better) {
  std::vector<std::pair<decltype(RankOf(*items[0], better)), std::shared_ptr<model::Item>>> ranked;
  // Moving in the same call is fine, because the item is only moved from inside emplace_back,
  // after its rank has been worked out.
  for (auto& item : items) ranked.emplace_back(RankOf(*item, better), std::move(item));
  // Highest rank first. The sort is stable, so items of equal rank stay in the order of the bag
  // and don't swap places between refreshes.
  std::ranges::stable_sort(ranked, std::ranges::greater(), [](const auto& each) { return each.first; });
  std::ranges::transform(ranked, items.begin(), [](auto& each) { return std::move(each.second); });
}

// Adds null for the empty cells: up to the end of the last row, and at least four rows.
std::vector<std::shared_ptr<model::Item>> WithEmptyCells(std::vector<std::shared_ptr<model::Item>> items) {
  constexpr size_t columns = 6, minRows = 4;  // as in the template
  // Division rounded up: 25 items need (25 + 5) / 6 = 5 rows and get 30 cells, while 7 items need
  // 2 rows and get the minimum of 4, which is 24 cells.
  const size_t rows = (items.size() + columns - 1) / columns;
  items.resize(std::max(rows, minRows) * columns);
  return items;
}

}  // namespace

void InventoryScreen::Describe(engine::Description<InventoryScreen>& d) {
  FIELDS(tabs, grid, count, hint);
  FUNCTIONS(Sell, Recycle, Auto);
}

void InventoryScreen::OnCreate() {
  Listen(tabs->onTabSelected, [this] { ChangeTab(); });
  Listen(grid->onPress, [this](int index) { Press(index); });
}

void InventoryScreen::Open() {
  // The tab is chosen after the base class has opened the screen, and only if there is something
  // new; otherwise the last tab stays selected.
  Screen::Open();
  // Silently, because leaving a tab marks what it showed as seen. That would be the gear of the last visit.
  if (Hero().inventory.newItems > 0) tabs->SelectTabSilently("Equipment");
  grid->ScrollIntoView(0);
}

void InventoryScreen::OnClosed() {
  MarkSeen();
}

void InventoryScreen::ChangeTab() {
  // Has to come first, while items still holds what the old tab showed.
  MarkSeen();
  grid->ScrollIntoView(0);
  Invalidate();
}

void InventoryScreen::MarkSeen() {
  if (Gui().IsLessonInCharge()) return;  // the player can't look around
  for (const auto& item : items) {
    // Sets only what is still unseen, so that nothing is set twice.
    if (!item->isViewedByPlayer) item->isViewedByPlayer.SetValue(true);
  }
}

void InventoryScreen::Refresh() {
  const Tab tab = tabs->SelectedAs<Tab>();
  items.clear();
  for (const auto& cell : InventoryOf(tab).Cells()) {
    if (IsOnTab(tab, *cell->Held())) items.push_back(cell->Held());
  }
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  Sort(items, better);
  hint->SetText(HintFor(tab, items));

  const bool isWindowClosed = Gui().Top() == this;
  // A highlight belongs to an open window, so it ends once this screen is on top again.
  if (isWindowClosed) highlighted = nullptr;
  // Only the copy is padded. The callback gets null for an empty cell, and it holds its own copy
  // of better instead of referring to a local.
  grid->ShowEach<CellView>(WithEmptyCells(items), [this, better](CellView& cell, const auto& item) {
    cell.Show(item.get(), better.Has(item.get()));
    // Null equals null, so without the first check the empty cells would be marked whenever
    // nothing is highlighted.
    cell.SetChosen(item && item == highlighted);
  });
  // Compares addresses, to tell whether the tab reads the gear's bag and not just an equal one.
  count->Owner().SetActive(&InventoryOf(tab) == &Hero().inventory);  // only gear needs space
  count->SetText(fmt::format("{}<color=#9AA6C2> / {}</color>", Hero().inventory.Count(), Hero().inventory.capacity));
}

engine::Object* InventoryScreen::CellOf(const model::Item& item) {
  // Finds the item by identity. An item that the current tab doesn't list has no cell, so the
  // result is null.
  const auto found = std::ranges::find(items, &item, [](const auto& each) { return each.get(); });
  if (found == items.end()) return nullptr;
  const int index = static_cast<int>(found - items.begin());
  grid->ScrollIntoView(index);
  return grid->CellOf(index);
}

engine::Object* InventoryScreen::LastCell() {
  // The items are sorted with the best first, so the last one has the lowest rank.
  return items.empty() ? nullptr : CellOf(*items.back());
}

void InventoryScreen::Highlight(const model::Gem& gem) {
  for (const auto& cell : Hero().resources.Cells()) {
    const auto* resource = dynamic_cast<const model::Resource*>(cell->Held().get());
    // Takes the cell that holds the same kind as the gem, which need not be the same object.
    // Without a match the highlight stays unchanged.
    if (resource && resource->Kind() == gem.Kind()) highlighted = cell->Held();
  }
  Invalidate();
}

void InventoryScreen::Press(int index) {
  // The grid has more cells than items, so an index past the end is a press on padding and must be
  // caught before items is accessed.
  const bool isEmptyCell = index >= std::ssize(items);
  if (isEmptyCell) return Gui().Notify("uilabel_textnotification_freeplace", "info");

  // A copy of the pointer, which keeps the item alive here even if items is refilled while a
  // window opens.
  const auto item = items[static_cast<size_t>(index)];
  const auto gear = std::dynamic_pointer_cast<model::Gear>(item);
  const auto* resource = dynamic_cast<const model::Resource*>(item.get());
  const bool isToken = !gear && !resource;
  if (isToken) return Gui().Notify(NameOf(*item), IconOf(*item));

  // Set before the window opens and only for items that have one; empty cells and tokens have
  // returned by now.
  highlighted = item;
  // The more specific kinds come first: a gem is found among the resources, and only the remaining
  // resources get the general window. At the last branch resource can't be null, because tokens
  // have already been dealt with.
  if (gear)
    Gui().ShowPopup<InventoryItemInfoWindow>(gear);
  else if (const auto* gem = dynamic_cast<const model::Gem*>(resource))
    Gui().ShowPopup<GemInfoWindow>(gem->gemType, gem->Level());
  else
    Gui().ShowPopup<ResourceInfoWindow>(*resource);
}

void InventoryScreen::Sell() {
  Gui().ShowPopup<AllItemOperationWindow>(AllItemOperationWindow::OperationType::Sell);
}

void InventoryScreen::Recycle() {
  Gui().ShowPopup<AllItemOperationWindow>(AllItemOperationWindow::OperationType::Recycle);
}

void InventoryScreen::Auto() {
  Gui().ShowPopup<AutoActionSettingWindow>();
}

}  // namespace ui

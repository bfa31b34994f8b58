/*
 * Lists the contents of the selected tab as a sorted grid and opens the window that fits a pressed
 * cell. Refresh collects the things from the tab's bag, sorts them, writes the hint, pads the list
 * with nulls and hands it to the grid. The member things then matches the grid cell by cell, which
 * Press, CellOf and LastCell rely on. MarkSeen has to run while things still holds what the old
 * tab showed, so ChangeTab calls it first.
 */
#include "game/ui/screens/items/InventoryInterface.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>
#include <utility>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/screens/craft/GemInfoView.h"
#include "game/ui/screens/items/AllItemOperationView.h"
#include "game/ui/screens/items/AutoActionSettingView.h"
#include "game/ui/screens/items/InventoryItemInfoView.h"
#include "game/ui/screens/items/ResourceInfoView.h"
#include "game/ui/things/CellView.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Icons.h"
#include "game/ui/things/Names.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/TextNotification.h"

namespace ui {

using engine::Translate;

namespace {

enum class Tab { Equipment, Weapons, Armor, Jewelry, Resources, Consumables };

const model::InventoryInfo& BagOf(Tab tab) {
  // The four gear tabs share one bag, and Lists picks out what belongs to each.
  if (tab == Tab::Resources) return Hero().Resources;
  if (tab == Tab::Consumables) return Hero().Consumables;
  return Hero().Inventory;
}

Tab TabOf(config::GearTypeEnum slot) {
  using enum config::GearTypeEnum;
  if (slot == Weapon || slot == Offhand) return Tab::Weapons;
  return slot == Ring || slot == Amulet ? Tab::Jewelry : Tab::Armor;
}

bool Lists(Tab tab, const model::Item& thing) {
  const auto* gear = dynamic_cast<const model::Gear*>(&thing);
  // Only gear is filtered by tab; anything else is listed wherever its bag is shown.
  return !gear || tab == Tab::Equipment || tab == TabOf(gear->Slot);
}

// Sort order: first gear that is better than what the hero wears, then gems, then by rarity and level.
auto RankOf(const model::Item& thing, const model::BetterGear& better) {
  const auto* levelled = dynamic_cast<const config::ICellLevelItemView*>(&thing);
  const bool isGem = dynamic_cast<const model::Gem*>(&thing) != nullptr;
  // Compared from left to right: a better common piece comes before a legendary one that isn't
  // better, and the level only decides between equal rarities. Things without a level count as
  // level 0.
  return std::tuple(better.Has(&thing), isGem, thing.Rarity(), levelled ? levelled->Level() : 0);
}

// Tokens have no window of their own, so the hint explains what they are for.
std::string HintFor(Tab tab, const std::vector<std::shared_ptr<model::Item>>& things) {
  if (things.empty()) return Translate("uilabel_inventoryview_empty");
  if (tab != Tab::Consumables) return Translate("uilabel_inventoryview_hint");
  std::string uses;
  for (const auto& thing : things) {
    if (!uses.empty()) uses += "\n\n";
    uses += fmt::format("<sprite name=\"{}\"/> {}", IconOf(*thing), Translate(thing->TypeID() + "_description"));
  }
  return uses;
}

template <class Things>
void Sort(Things& things, const model::BetterGear& better) {
  using Thing = typename Things::value_type;
  // Keeps each rank beside its thing, so it is worked out once and not at each comparison. The
  // operand of decltype isn't evaluated, so things may be empty.
  std::vector<std::pair<decltype(RankOf(*things[0], better)), Thing>> ranked;
  for (Thing& thing : things) ranked.emplace_back(RankOf(*thing, better), std::move(thing));
  // Puts the highest rank first. Being stable, it leaves things of equal rank in the order of the
  // bag.
  std::ranges::stable_sort(ranked, std::ranges::greater(), [](const auto& each) { return each.first; });
  std::ranges::transform(ranked, things.begin(), [](auto& each) { return std::move(each.second); });
}

}  // namespace

void InventoryInterface::Describe(engine::Description<InventoryInterface>& d) {
  FIELDS(tabs, grid, count, hint);
  OPERATIONS(Sell, Recycle, Auto);
}

void InventoryInterface::OnCreate() {
  for (const model::InventoryInfo* bag : {&BagOf(Tab::Equipment), &BagOf(Tab::Resources), &BagOf(Tab::Consumables)})
    Follow(bag->Cells().OnChange);
  Follow(Hero().Equipment.EquipChangeAction);
  // Refresh decides by the topmost window whether chosen still holds, so changes of windows matter
  // too.
  Follow(Gui().OnWindow);
  Listen(tabs->OnTabSelected, [this] { ChangeTab(); });
  Listen(grid->OnPress, [this](int index) { Press(index); });
}

void InventoryInterface::OnEnable() {
  Screen::OnEnable();
  isFromTop = true;
}

void InventoryInterface::OnDisable() {
  MarkSeen();
}

void InventoryInterface::ChangeTab() {
  MarkSeen();
  isFromTop = true;
  MarkOld();
}

void InventoryInterface::MarkSeen() {
  for (const auto& thing : things) {
    // Empty cells are null, and what was already seen isn't set again.
    if (thing && !thing->IsViewedByPlayer) thing->IsViewedByPlayer.SetValue(true);
  }
}

void InventoryInterface::Refresh() {
  constexpr size_t across = 6, inSight = 24;
  const Tab tab = tabs->SelectedAs<Tab>();
  things.clear();
  for (const auto& cell : BagOf(tab).Cells()) {
    if (Lists(tab, *cell->Held())) things.push_back(cell->Held());
  }
  const model::BetterGear better(Hero().Inventory, Hero().Equipment);
  Sort(things, better);
  // Must come before the padding, because HintFor dereferences each thing and knows an empty tab
  // by its empty list.
  hint->SetText(HintFor(tab, things));
  // Rounds up to whole rows: 25 things make (25 + 5) / 6 * 6 = 30 cells, while 10 would make 12
  // and so get the minimum of 24.
  things.resize(std::max((things.size() + across - 1) / across * across, inSight));  // pads with empty cells

  if (Gui().Top() == this) chosen = nullptr;
  grid->ShowEach<CellView>(things, [this, better](CellView& cell, const auto& thing) {
    cell.Show(thing.get(), better.Has(thing.get()));
    // Without the first check, all empty cells would be marked while chosen is null.
    cell.SetChosen(thing && thing == chosen);
  });
  // Clears the flag as it reads it, so that later refreshes of the same tab don't jump back to the
  // top.
  if (std::exchange(isFromTop, false)) grid->BringIntoSight(0);
  count->SetText(fmt::format("{}<color=#9AA6C2> / {}</color>", Hero().Inventory.Count(), Hero().Inventory.Capacity));
}

engine::Object* InventoryInterface::CellOf(const model::Item& thing) {
  const auto found = std::ranges::find(things, &thing, [](const auto& each) { return each.get(); });
  if (found == things.end()) return nullptr;
  const int index = static_cast<int>(found - things.begin());
  grid->BringIntoSight(index);
  return grid->CellOf(index);
}

engine::Object* InventoryInterface::LastCell() {
  const auto firstPlace = std::ranges::find(things, nullptr);  // the first empty cell
  // If the things fill the grid exactly, there is no empty cell and the search gives the end; the
  // place before it is still the last thing.
  return firstPlace == things.begin() ? nullptr : CellOf(**std::prev(firstPlace));
}

void InventoryInterface::Choose(const model::Resource& kind) {
  for (const auto& cell : Hero().Resources.Cells()) {
    const auto* resource = dynamic_cast<const model::Resource*>(cell->Held().get());
    // If no cell holds this kind, chosen stays as it was.
    if (resource && resource->Kind() == kind.Kind()) chosen = cell->Held();
  }
  MarkOld();
}

void InventoryInterface::Press(int index) {
  const auto thing = things.at(static_cast<size_t>(index));
  // Gems are tried before resources, so that a gem gets its own window even if it also counts as a
  // resource.
  if (const auto gear = std::dynamic_pointer_cast<model::Gear>(thing))
    Gui().ShowPopup<InventoryItemInfoView>(gear);
  else if (const auto* gem = dynamic_cast<const model::Gem*>(thing.get()))
    Gui().ShowPopup<GemInfoView>(gem->GemType, gem->Level());
  else if (const auto* resource = dynamic_cast<const model::Resource*>(thing.get()))
    Gui().ShowPopup<ResourceInfoView>(*resource);
  else if (thing)
    return Gui().Notify(NameOf(*thing), IconOf(*thing));
  else
    return Gui().Notify(TextNotificationType::FreePlace);
  // Only reached if a window was opened, because the two notices return earlier.
  chosen = thing;
}

void InventoryInterface::Sell() {
  Gui().ShowPopup<AllItemOperationView>(AllItemOperationView::OperationType::Sell);
}

void InventoryInterface::Recycle() {
  Gui().ShowPopup<AllItemOperationView>(AllItemOperationView::OperationType::Recycle);
}

void InventoryInterface::Auto() {
  Gui().ShowPopup<AutoActionSettingView>();
}

}  // namespace ui

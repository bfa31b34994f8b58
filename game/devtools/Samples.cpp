/*
 * Fills control pages with made-up items, so that cells, sockets, a bag grid and a carousel can be
 * seen in their various states. The cell page is filled once, at the start, by looking up children
 * by name. The bag page works in two steps: OnCreate fills the bag and connects the events, and
 * Refresh rebuilds the filtered list whenever a tab or an item is selected. Small helpers build
 * the gear, stacks and sockets.
 */
#include "game/devtools/Samples.h"

#include <fmt/format.h>

#include "engine/scene/Description.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/config/CurrencyItems.h"
#include "game/config/RewardChestItem.h"
#include "game/config/Tables.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/items/Stackable.h"
#include "game/model/loot/LootPiece.h"
#include "game/ui/common/CellView.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/items/SocketView.h"

namespace devtools {

using config::GearTypeEnum;
using config::RarityEnum;

namespace {

// The class is fixed to Dwarf, so the samples don't depend on the player's own hero.
std::shared_ptr<model::Gear> MakeGear(GearTypeEnum slot, RarityEnum rarity, int level) {
  return model::ItemFactory(app::App::Service<config::Tables>())
      .GetGear(slot, rarity, level, {config::PlayerClass::Dwarf, config::PlayerSex::Unisex});
}

// `kind` has the arguments of the stack's constructor: for a gem, its type and level.
template <class Stack, class... Kind>
std::shared_ptr<Stack> MakeStack(RarityEnum rarity, int amount, Kind... kind) {
  // The constructor gets the kind alone; rarity and amount are set afterwards, which lets one
  // helper serve gems, resources, frames and tokens.
  auto stack = std::make_shared<Stack>(kind...);
  stack->SetRarity(rarity);
  stack->SetQuantity(amount);
  return stack;
}

// `levelUnlock` is 0 for a socket that has already been unlocked.
void ShowSocket(engine::Object& sample, int levelUnlock, bool canUnlock, std::shared_ptr<model::Gem> gem) {
  model::Socket socket;
  socket.levelUnlock = levelUnlock;
  socket.canUnlock = canUnlock;
  // Derived, so the two can't contradict each other: level 0 means unlocked, 24 or 30 means still
  // locked. A null gem leaves the socket empty.
  socket.wasUnlocked = levelUnlock == 0;
  socket.socketedStone.SetValue(std::move(gem));
  sample.Need<ui::SocketButton>().Show(socket);
}

}  // namespace

void SampleCells::OnStart() {
  auto ruby = MakeStack<model::Gem>(RarityEnum::Common, 1, model::Gem::GemTypeEnum::Strength, 3);
  ruby->attributes = {{config::AttributeEnum::Strength, 14}};
  ShowSocket(Owner().Child("Socketed"), 0, true, std::move(ruby));
  ShowSocket(Owner().Child("Socket"), 0, true, nullptr);
  // Both locked sockets have a level, 24 and 30; they differ in whether they can be unlocked now.
  ShowSocket(Owner().Child("LockedSocket"), 24, true, nullptr);
  ShowSocket(Owner().Child("LaterSocket"), 30, false, nullptr);

  const auto cell = [this](const char* name) -> ui::CellView& { return Owner().Child(name).Need<ui::CellView>(); };
  cell("Common").Show(MakeGear(GearTypeEnum::Weapon, RarityEnum::Common, 20).get());
  cell("Rare").Show(MakeGear(GearTypeEnum::Weapon, RarityEnum::Rare, 21).get());
  cell("Unique").Show(MakeGear(GearTypeEnum::Weapon, RarityEnum::Unique, 23).get());
  cell("Legendary").Show(MakeGear(GearTypeEnum::Weapon, RarityEnum::Legendary, 24).get());
  // The same gear as in the Legendary cell, so the mark set on the next line is the visible
  // difference.
  cell("Chosen").Show(MakeGear(GearTypeEnum::Weapon, RarityEnum::Legendary, 24).get());
  cell("Chosen").SetChosen(true);
  cell("New").Show(MakeGear(GearTypeEnum::BodyArmor, RarityEnum::Unique, 24).get());
  // The second argument is the "better than what is worn" flag, which SampleBag::Refresh takes
  // from BetterGear. Here it is forced on, to show the mark whatever the hero wears.
  cell("Better").Show(MakeGear(GearTypeEnum::BodyArmor, RarityEnum::Unique, 24).get(), true);
  cell("Sharpened").Show(MakeGear(GearTypeEnum::Weapon, RarityEnum::Rare, 21).get());
  cell("Sharpened").SetSharpness(4);
  const model::DiscardedItem sold(MakeGear(GearTypeEnum::Helmet, RarityEnum::Rare, 24), 120);
  cell("Sold").Show(&sold);
  const model::DiscardedItem recycled(MakeGear(GearTypeEnum::Helmet, RarityEnum::Rare, 24), 0);
  cell("Recycled").Show(&recycled);
  cell("Empty").Show(nullptr);

  cell("EmptySlot").ShowEmptySlot(ui::IconOf(GearTypeEnum::Ring, config::PlayerClass::Dwarf));

  using enum model::Resource::ResourceEnum;
  cell("Metal").Show(MakeStack<model::Resource>(RarityEnum::Legendary, 2, Metal).get());
  cell("Cloth").Show(MakeStack<model::Resource>(RarityEnum::Unique, 3, Clothes).get());
  cell("Leather").Show(MakeStack<model::Resource>(RarityEnum::Rare, 9, Leather).get());
  cell("Wood").Show(MakeStack<model::Resource>(RarityEnum::Common, 33, Wood).get());
  cell("Soul").Show(MakeStack<model::Resource>(RarityEnum::Common, 9, Soul).get());
  cell("Frame").Show(MakeStack<model::Frame>(RarityEnum::Rare, 1, config::FrameEnum::Weapon).get());
  cell("Gem").Show(MakeStack<model::Gem>(RarityEnum::Unique, 4, model::Gem::GemTypeEnum::VitalityStrength, 3).get());
  cell("Count").Show(MakeStack<model::Gem>(RarityEnum::Rare, 4, model::Gem::GemTypeEnum::Strength, 1).get());
  cell("Token").Show(MakeStack<model::Token>(RarityEnum::Common, 3, config::TokenTypesEnum::Maze).get());

  cell("Gold").Show(std::make_shared<config::GoldItem>(2400).get());
  cell("Crystals").Show(std::make_shared<config::CrystalsItem>(365).get());
  config::RewardChestItem chest;
  chest.row.Level = 12;
  cell("Chest").Show(&chest);
}

void SampleBag::Describe(engine::Description<SampleBag>& d) {
  FIELDS(tabs, things);
}

void SampleBag::OnCreate() {
  // A quarter of the bag for each rarity, the best first, with slots and levels mixed.
  for (int i = 0; i < bag.capacity; ++i) {
    // Integer division splits the indices into four equal blocks: with a capacity of 900, 0 to 224
    // give 0, 225 gives 1 and 899 gives 3. Subtracted from 3, this makes the rarity fall from 3 to
    // 0.
    const int quarter = 4 * i / bag.capacity;
    const auto rarity = static_cast<RarityEnum>(3 - quarter);
    // 5 and 8 have no common factor, so eight items in a row cover all eight values once: 0, 5, 2,
    // 7, 4, 1, 6, 3. Levels run from 24 down to 5 and then start again.
    const auto slot = static_cast<GearTypeEnum>(5 * i % 8);
    bag.Put(MakeGear(slot, rarity, 24 - i % 20));
  }
  RefreshOn(tabs->onTabSelected);
  Listen(things->onPress, [this](int index) {
    // The index counts the filtered list in shown, not the cells of the bag, so shown must still
    // be the list that the grid displays.
    chosen = shown.at(static_cast<size_t>(index));
    chosen->isViewedByPlayer.SetValue(true);
    Invalidate();
  });
}

void SampleBag::Refresh() {
  shown.clear();
  for (const auto& cell : bag.Cells()) {
    // Relies on OnCreate having filled the bag with nothing but gear: the cell is dereferenced
    // without a null check, and a cast to a reference throws std::bad_cast for any other item.
    const auto& gear = dynamic_cast<const model::Gear&>(*cell->Held());
    // Tabs are matched by text, so apart from "All" a tab must be named exactly like its
    // GearTypeEnum value.
    if (tabs->Selected() == "All" || tabs->Selected() == engine::NameOf(gear.slot)) shown.push_back(cell->Held());
  }
  const model::BetterGear better(bag, app::App::SavedGame().Hero().equipment);
  things->ShowEach<ui::CellView>(shown, [this, better](ui::CellView& cell, const Thing& thing) {
    cell.Show(thing.get(), better.Has(thing.get()));
    // Compares pointers, not contents. Since chosen holds the item itself and not an index, the
    // choice survives a change of tabs.
    cell.SetChosen(thing == chosen);
  });
}

void SampleCarousel::OnStart() {
  constexpr int count = 5, selected = 2;
  Owner().Need<ui::CarouselView>().Show(count, selected, [](engine::Object& card, int index) {
    // The index starts at 0, so the five cards read "Card 1" to "Card 5".
    card.GetInSubtree<engine::Label>()->SetText(fmt::format("Card {}", index + 1));
  });
}

}  // namespace devtools

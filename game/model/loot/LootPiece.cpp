/*
 * Turns a piece of loot into what a cell shows and into what the hero owns. The makers and
 * FromItem set `kind`, and the other methods go by it: gold, crystals and scrolls are just an
 * `amount`, while the rest carries an `item`. From there, loot takes one of two ways. Grant and
 * GiveTo hand it over as it is, but PickUp first asks FateOf about gear and notes the outcome in
 * `fate` and `soldFor`. So View shows that gear was sold or recycled only after PickUp.
 */
#include "game/model/loot/LootPiece.h"

#include "game/config/CurrencyItems.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/Stackable.h"
#include "game/model/items/Workshop.h"

namespace model {

ShownLoot ViewOf(const Loot& loot) {
  ShownLoot view;
  for (const LootPiece& entry : loot) view.push_back(entry.View());
  return view;
}

void Grant(Loot& loot, Account& account, const online::Reason& reason) {
  for (LootPiece& entry : loot) entry.GiveTo(account, reason);
}

LootPiece GoldLoot(int amount) {
  return {.kind = LootPiece::Kinds::Gold, .amount = amount};
}
LootPiece CrystalLoot(int amount) {
  return {.kind = LootPiece::Kinds::Crystals, .amount = amount};
}
LootPiece ScrollLoot(int amount) {
  return {.kind = LootPiece::Kinds::Scroll, .amount = amount};
}
LootPiece GearLoot(std::shared_ptr<Gear> gear) {
  // The pointer is shared, so this changes the caller's object too. Gear that comes through
  // FromItem, such as a reward read from a save, is also marked as not viewed.
  gear->isViewedByPlayer.SetValue(false);
  return {.kind = LootPiece::Kinds::Gear, .item = std::move(gear)};
}

LootPiece LootPiece::FromItem(std::shared_ptr<model::Item> item) {
  if (auto gear = std::dynamic_pointer_cast<Gear>(item)) return GearLoot(std::move(gear));
  const auto* resource = dynamic_cast<const Resource*>(item.get());
  const bool isSoul = resource && resource->resourceType == Resource::ResourceEnum::Soul;
  // The cast to a reference throws for an item that is neither gear nor stackable. `item` must not
  // be null.
  const int amount = dynamic_cast<const Stackable&>(*item).Quantity();
  return {.kind = isSoul ? Kinds::Souls : Kinds::Stack, .amount = amount, .item = std::move(item)};
}

std::string LootPiece::ResourcePath() const {
  switch (kind) {
    case Kinds::Gear:
      return "prefabs/common/drop/gear";
    case Kinds::Gold:
      return "prefabs/common/drop/coin";
    case Kinds::Scroll:
      return "prefabs/common/drop/scroll";
    case Kinds::Souls:
      return "prefabs/common/drop/soul";
    default:
      return {};
  }
}

std::shared_ptr<const config::ICellContent> LootPiece::View() const {
  if (kind == Kinds::Gold) return std::make_shared<config::GoldItem>(amount);
  if (kind == Kinds::Crystals) return std::make_shared<config::CrystalsItem>(amount);
  if (fate != Fates::Kept) return std::make_shared<DiscardedItem>(item, soldFor);
  return item;
}

// The player chooses for each rarity what happens to found gear. But this choice counts for all their heroes, and what
// one has no use for may be what another needs. So gear is always kept if it is better than what the hero wears and has
// in the bag.
static LootPiece::Fates FateOf(const Gear& gear, const Account& account) {
  using Action = AutoOperationLootSetting::ActionType;
  const Hero& hero = account.SelectedHero();
  const Equipment& worn = hero.equipment;
  const auto spare = BetterGear(hero.inventory, worn).Find(gear.slot);
  // Gear has to beat both rivals. With a spare of power 50 in the bag, another one of 50 isn't the
  // best, but one of 51 is, if it also beats what is worn.
  const bool isBest = worn.IsBeatenBy(gear) && (!spare || worn.PowerOf(gear) > worn.PowerOf(*spare));
  if (isBest) return LootPiece::Fates::Kept;

  const Action chosen = account.autoOperationLootSetting.GetSetting(gear.Rarity());
  if (chosen == Action::Sell) return LootPiece::Fates::AutoSell;
  if (chosen == Action::Recycle) return LootPiece::Fates::AutoRecycle;
  // Room in the bag only matters when the player has chosen neither action for this rarity.
  // Otherwise gear is sold or recycled even if the bag is empty.
  return hero.inventory.IsFull() ? LootPiece::Fates::OverflowSell : LootPiece::Fates::Kept;
}

void LootPiece::PickUp(Account& account, const online::Reason& reason) {
  const auto gear = std::dynamic_pointer_cast<Gear>(item);
  // Other loot keeps the default fate, Kept, and is done on the next line. So `gear` isn't null
  // further down.
  if (gear) fate = FateOf(*gear, account);
  if (fate == Fates::Kept) return GiveTo(account, reason);

  Workshop workshop(account.SelectedHero());
  if (fate == Fates::AutoRecycle) return workshop.RecycleFound(*gear, reason);
  // Covers both AutoSell and OverflowSell. Recycled gear has returned before this, so its
  // `soldFor` stays 0.
  soldFor = workshop.SellFound(*gear, reason);
}

void LootPiece::GiveTo(Account& account, const online::Reason& reason) {
  Hero& hero = account.SelectedHero();
  switch (kind) {
    case Kinds::Gear:
      return hero.Gain(std::dynamic_pointer_cast<Gear>(item), reason);
    case Kinds::Gold:
      return hero.ChangeGold(amount, reason);
    case Kinds::Crystals:
      return account.ChangeCrystals(amount, reason);
    case Kinds::Scroll:
      return hero.SetScrolls(hero.Scrolls() + amount);
    default:
      // Souls and other stacks. Their quantity comes from the item itself, not from `amount`.
      return hero.Gain(dynamic_cast<const Stackable&>(*item), reason);
  }
}

}  // namespace model

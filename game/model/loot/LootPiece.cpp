#include "game/model/loot/LootPiece.h"

#include "game/config/CurrencyItems.h"
#include "game/model/account/Account.h"
#include "game/model/items/Stackable.h"
#include "game/model/items/Workshop.h"

namespace model {

ShownLoot ViewOf(const Loot& loot) {
  ShownLoot view;
  for (const LootPiece& entry : loot) view.push_back(entry.View());
  return view;
}

void Grant(Loot& loot, Account& account, const online::Reason& reason, bool isKeptIfBagIsFull) {
  for (LootPiece& entry : loot) entry.GiveTo(account, reason, isKeptIfBagIsFull);
}

LootPiece GoldLoot(int amount) {
  return {.Kind = LootPiece::Kinds::Gold, .Amount = amount};
}
LootPiece CrystalLoot(int amount) {
  return {.Kind = LootPiece::Kinds::Crystals, .Amount = amount};
}
LootPiece ScrollLoot(int amount) {
  return {.Kind = LootPiece::Kinds::Scroll, .Amount = amount};
}
LootPiece GearLoot(std::shared_ptr<Gear> gear) {
  gear->IsViewedByPlayer.SetValue(false);
  return {.Kind = LootPiece::Kinds::Gear, .Item = std::move(gear)};
}

LootPiece LootPiece::FromItem(std::shared_ptr<model::Item> item) {
  if (auto gear = std::dynamic_pointer_cast<Gear>(item)) return GearLoot(std::move(gear));
  const auto resource = std::dynamic_pointer_cast<Resource>(item);
  if (!resource) throw std::invalid_argument("Only gear and resources can be loot");
  const bool isSoul = resource->ResourceType == Resource::ResourceEnum::Soul;
  return {.Kind = isSoul ? Kinds::Souls : Kinds::Resource, .Amount = resource->Quantity(), .Item = resource};
}

std::string LootPiece::ResourcePath() const {
  switch (Kind) {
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
  if (Kind == Kinds::Gold) return std::make_shared<config::GoldItem>(Amount);
  if (Kind == Kinds::Crystals) return std::make_shared<config::CrystalsItem>(Amount);
  if (Fate != Fates::Kept) return std::make_shared<DiscardedItem>(Item, SoldFor);
  return Item;
}

// The player's own settings come first.
static LootPiece::Fates FateOf(const Gear& gear, const Account& account, bool isKeptIfBagIsFull) {
  using Action = AutoOperationLootSetting::ActionType;
  const Action wanted = account.AutoOperationLootSetting.GetSetting(gear.Rarity());
  if (wanted == Action::Sell) return LootPiece::Fates::AutoSell;
  if (wanted == Action::Recycle) return LootPiece::Fates::AutoRecycle;
  const bool fits = isKeptIfBagIsFull || !account.SelectedHero().Inventory.IsFull();
  return fits ? LootPiece::Fates::Kept : LootPiece::Fates::OverflowSell;
}

void LootPiece::GiveTo(Account& account, const online::Reason& reason, bool isKeptIfBagIsFull) {
  Hero& hero = account.SelectedHero();
  switch (Kind) {
    case Kinds::Gear: {
      const auto gear = std::dynamic_pointer_cast<Gear>(Item);
      Fate = FateOf(*gear, account, isKeptIfBagIsFull);
      if (Fate == Fates::Kept) return hero.Gain(gear, reason);
      if (Fate == Fates::AutoRecycle) return Workshop(hero).RecycleFound(*gear, reason);
      SoldFor = Workshop(hero).SellFound(*gear, reason);
      return;
    }
    case Kinds::Gold:
      return hero.ChangeGold(Amount, reason);
    case Kinds::Crystals:
      return account.ChangeCrystals(Amount, reason);
    case Kinds::Scroll:
      hero.CurrentScrolls += Amount;
      return;
    default:
      return hero.Gain(dynamic_cast<const Stackable&>(*Item), reason);
  }
}

}  // namespace model

/*
 * Builds loot entries from amounts and items, shows them in cells and hands them over to the
 * player. GiveTo records in the entry what became of gear, and View reads that record, so the same
 * list can look different before and after Grant. Entries share their items instead of copying
 * them.
 */
#include "game/model/loot/LootInfo.h"

#include "game/config/CurrencyItems.h"
#include "game/model/account/Player.h"
#include "game/model/items/Stackable.h"
#include "game/model/items/Workshop.h"

namespace model {

LootView ViewOf(const Loot& loot) {
  LootView view;
  for (const LootInfo& entry : loot) view.push_back(entry.View());
  return view;
}

void Grant(Loot& loot, Player& account, const online::Reason& reason) {
  for (LootInfo& entry : loot) entry.GiveTo(account, reason);
}

LootInfo SoftInfo(int amount) {
  return {.Kind = LootInfo::Kinds::Soft, .Amount = amount};
}
LootInfo HardInfo(int amount) {
  return {.Kind = LootInfo::Kinds::Hard, .Amount = amount};
}
LootInfo ScrollLootInfo(int amount) {
  return {.Kind = LootInfo::Kinds::Scroll, .Amount = amount};
}
LootInfo GearLootInfo(std::shared_ptr<Gear> gear) {
  // Has to come before the return, which moves the pointer away.
  gear->IsViewedByPlayer.SetValue(false);
  return {.Kind = LootInfo::Kinds::Gear, .Item = std::move(gear)};
}

// Gear is tried first, then resources. A null item fails both casts and throws like an unsupported
// one.
LootInfo LootInfo::FromItem(std::shared_ptr<model::Item> item) {
  if (auto gear = std::dynamic_pointer_cast<Gear>(item)) return GearLootInfo(std::move(gear));
  const auto resource = std::dynamic_pointer_cast<Resource>(item);
  if (!resource) throw std::invalid_argument("Only gear and resources can be loot");
  const bool isSoul = resource->ResourceType == Resource::ResourceEnum::Soul;
  // Amount copies the stack's quantity at this moment. CompactLoot sets it again after moving
  // items between stacks.
  return {.Kind = isSoul ? Kinds::Souls : Kinds::Resource, .Amount = resource->Quantity(), .Item = resource};
}

std::string LootInfo::ResourcePath() const {
  switch (Kind) {
    case Kinds::Gear:
      return "prefabs/common/drop/gear";
    case Kinds::Soft:
      return "prefabs/common/drop/coin";
    case Kinds::Scroll:
      return "prefabs/common/drop/scroll";
    case Kinds::Souls:
      return "prefabs/common/drop/soul";
    default:
      return {};
  }
}

std::shared_ptr<const config::ICellItemView> LootInfo::View() const {
  if (Kind == Kinds::Soft) return std::make_shared<config::GoldItem>(Amount);
  if (Kind == Kinds::Hard) return std::make_shared<config::CrystalsItem>(Amount);
  if (SoldFor > 0 || WasRecycled) return std::make_shared<DiscardedItem>(Item, SoldFor);
  return Item;
}

void LootInfo::GiveTo(Player& account, const online::Reason& reason, bool isAlwaysKept) {
  Character& hero = account.GetSelectedCharacter();
  const auto gear = std::dynamic_pointer_cast<Gear>(Item);
  switch (Kind) {
    case Kinds::Gear: {
      // Skips the player's setting and leaves SoldFor and WasRecycled untouched, so View goes on
      // showing the gear itself.
      if (isAlwaysKept) return hero.Gain(gear, reason);
      const auto action = account.AutoOperationLootSetting.GetSetting(gear->Rarity());
      SoldFor = Workshop(hero).TryToPut(gear, action, reason);
      WasRecycled = action == AutoOperationLootSetting::ActionType::Recycle;
      return;
    }
    case Kinds::Soft:
      return hero.ChangeSoft(Amount, reason);
    case Kinds::Hard:
      return account.ChangeHard(Amount, reason);
    case Kinds::Scroll:
      hero.CurrentScrolls += Amount;
      return;
    default:
      // Souls and other resources. The stack itself is handed over, so changing only Amount
      // doesn't change what the hero gets.
      return hero.Gain(dynamic_cast<const Stackable&>(*Item), reason);
  }
}

}  // namespace model

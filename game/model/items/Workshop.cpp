/*
 * Carries out what the hero does with gear, materials, slots and gems. Most actions take the same
 * path: ItemPrices gives the cost, CheckAffordable throws if the hero can't pay it, Pay takes it,
 * and only then does the hero get the result. Lookups and checks that can throw come before the
 * first change, so a refused action costs nothing. All of it works directly on the hero's bag,
 * resources, equipment and gold, and reports to analytics and, for some actions, to the hero's
 * deeds.
 */
#include "game/model/items/Workshop.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "game/config/ItemRecords.h"
#include "game/config/Tables.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemFactory.h"
#include "game/model/tasks/Task.h"

namespace model {

using config::GearTypeEnum;
using config::RarityEnum;

// `itemPrices` reads the member `context`, so the class must declare `context` before it.
Workshop::Workshop(Hero& hero) : hero(hero), context(hero.Context()), itemPrices(context.tables) {}

void Workshop::CheckAffordable(const Cost& cost, const char* missing) const {
  // Materials are checked first, so if gold is missing too, the message is about the materials.
  if (!hero.resources.Contains(cost.stacks)) throw std::runtime_error(missing);
  if (!hero.CanAfford(cost.gold)) throw std::runtime_error("Not enough gold.");
}

void Workshop::Pay(const Cost& cost, const online::Reason& reason) {
  // Doesn't check anything itself. Callers use CheckAffordable first, so that the payment can't
  // stop halfway.
  for (const auto& stack : cost.stacks) hero.Spend(*stack, stack->Quantity(), reason);
  hero.ChangeGold(-cost.gold, reason);
}

int Workshop::MaxAffordable(const Cost& cost) const {
  // The scarcest part decides: 100 gold at 30 each is enough for 3, but 5 gems at 2 each only for
  // 2. A part without gold sets no limit, so a cost that is entirely free gives the largest int.
  int count = cost.gold > 0 ? hero.Gold() / cost.gold : std::numeric_limits<int>::max();
  for (const auto& stack : cost.stacks) count = std::min(count, hero.resources.Peek(*stack) / stack->Quantity());
  return count;
}

static ItemPrices::Resources Times(ItemPrices::Resources cost, int count) {
  cost.gold = foundation::Product(cost.gold, count);
  // The parameter is a copy, but its pointers still lead to the caller's stacks, so these are
  // multiplied too. Work out the count before this call, and don't use the original cost for a
  // single piece afterwards.
  for (const auto& stack : cost.stacks) stack->SetQuantity(foundation::Product(stack->Quantity(), count));
  return cost;
}

// Gear

void Workshop::RemoveFromBag(const std::shared_ptr<Gear>& gear) {
  if (!hero.inventory.TakeByInstance(*gear)) throw std::invalid_argument("This gear isn't in the hero's bag");
}

// Gear that was worn doesn't count as new.
static void PutAway(const std::shared_ptr<Gear>& worn, Hero& hero) {
  if (!worn) return;
  worn->isViewedByPlayer.SetValue(true);
  hero.inventory.Put(worn);
}

void Workshop::Wear(std::shared_ptr<Gear> gear) {
  RemoveFromBag(gear);
  // Must come before the move below, which leaves `gear` empty.
  context.analytics.ReportEvent("equip", gear->Details());
  PutAway(hero.equipment.PutOn(std::move(gear)), hero);
}

void Workshop::TakeOff(GearTypeEnum slot) {
  // Placing null empties the slot and returns what was in it. For a slot that was already empty,
  // nothing is reported or put away.
  const auto worn = hero.equipment.At(slot).PlaceItem(nullptr);
  if (worn) context.analytics.ReportEvent("unequip", worn->Details());
  PutAway(worn, hero);
}

// The tables may have no price for a piece of gear. So its price or materials are looked up before it leaves the bag.

void Workshop::Sell(const Gear& gear, int price) {
  // Shared by gear from the bag and gear just found. It expects that the price is known and that
  // the gear is no longer in the bag.
  context.analytics.ReportResource(gear.TypeID(), -1, "item_sold", gear.Details());
  hero.ChangeGold(price, "item_sold");
}

int Workshop::SellItem(std::shared_ptr<Gear> gear) {
  const int price = itemPrices.GetSellPrice(*gear);
  RemoveFromBag(gear);
  Sell(*gear, price);
  return price;
}

void Workshop::Recycle(const Gear& gear, const Stacks& yield) {
  context.analytics.ReportResource(gear.TypeID(), -1, "recycle", gear.Details());
  for (const auto& stack : yield) hero.Gain(*stack, {"recycle", {{"slots", engine::NameOf(gear.slot)}}});
  hero.ReportDeed(Deed::Recycle);
}

Workshop::Stacks Workshop::RecycleItem(std::shared_ptr<Gear> gear) {
  // Only the stacks are needed, because recycling yields no gold.
  Stacks yield = itemPrices.GetRecycled(*gear).stacks;
  RemoveFromBag(gear);
  Recycle(*gear, yield);
  return yield;
}

std::shared_ptr<const Gear> Workshop::CraftItem(GearTypeEnum slot, RarityEnum rarity, int level) {
  const ItemFactory items(context.tables);
  // The price and the new gear must use the same level, so it is limited before either is worked
  // out.
  level = items.ClampItemLevel(level);
  const Cost cost = itemPrices.GetCraftingCost(slot, rarity, level);
  CheckAffordable(cost);
  engine::Random random = hero.rolls.Take(fmt::format("craft {} {}", engine::NameOf(rarity), engine::NameOf(slot)));
  // The gear is made before the payment. If the tables have nothing suitable and this throws, the
  // hero keeps the materials.
  auto gear = items.GetRandomGear(slot, rarity, level, {hero.playerClass, hero.sex}, random);

  Pay(cost, {"item_craft", {{"slots", engine::NameOf(slot)}, {"level_item", level}}});
  hero.Gain(gear, "item_craft");
  context.analytics.ReportEvent(
      "craft", {{"level_item", level}, {"slots", engine::NameOf(slot)}, {"rarity", engine::NameOf(rarity)}});
  hero.ReportDeed(Deed::Craft);
  return gear;
}

bool Workshop::CanCraft(GearTypeEnum slot, RarityEnum rarity) const {
  // The largest count is at least 1 exactly when both the stacks and the gold are enough for one
  // piece.
  return MaxAffordable(itemPrices.GetCraftingCost(slot, rarity, hero.Level())) > 0;
}

int Workshop::SellFound(const Gear& gear, const online::Reason& reason) {
  const int price = itemPrices.GetSellPrice(gear);
  // Found gear is sold without entering the bag. It is reported as gained here and as lost in
  // Sell, so that the two balance.
  context.analytics.ReportResource(gear.TypeID(), 1, reason, gear.Details());
  Sell(gear, price);
  return price;
}

void Workshop::RecycleFound(const Gear& gear, const online::Reason& reason) {
  // Looked up first, so that gear without a price throws before anything is reported.
  const Stacks yield = itemPrices.GetRecycled(gear).stacks;
  context.analytics.ReportResource(gear.TypeID(), 1, reason, gear.Details());
  Recycle(gear, yield);
}

// Materials

std::shared_ptr<const Resource> Workshop::UpgradeResource(const Resource& kind, RarityEnum rarity, int count) {
  const config::ResourceTierUpgradeRow& row = itemPrices.GetResourceUpgrade(rarity);
  // A negative count would turn the cost into a gain.
  if (count < 1) throw std::invalid_argument("The amount must be at least 1");
  const auto makeStack = [&](RarityEnum stackRarity, int amount) {
    // Starting from an empty stack keeps the type of material, so that only the rarity and the
    // amount differ between what is paid and what is made.
    auto stack = std::static_pointer_cast<Resource>(kind.GetEmptyStack());
    stack->SetRarity(stackRarity);
    stack->SetQuantity(amount);
    return stack;
  };
  const int unitsForOne = row.Result;  // of the next lower rarity
  // If 3 units and 10 gold make one, a count of 4 costs 12 units and 40 gold, and yields 4.
  const Cost cost = Times({{makeStack(config::Rarity::Decrease(rarity), unitsForOne)}, row.Price}, count);
  CheckAffordable(cost);
  Pay(cost, "resource_upgrade");
  auto upgraded = makeStack(rarity, count);
  hero.Gain(*upgraded, "resource_upgrade");
  return upgraded;
}

// Slots

void Workshop::SharpenSlot(GearTypeEnum type) {
  GearSlot& slot = hero.equipment.At(type);
  const Cost cost = itemPrices.GetSharpening(slot);
  CheckAffordable(cost, "Not enough souls.");
  // Reports the sharpness that is being reached, so it matches the value set below.
  Pay(cost, {"sharp_item", {{"slots", engine::NameOf(type)}, {"quality", slot.sharpness + 1}}});
  slot.sharpness.SetValue(slot.sharpness + 1);
  hero.ReportDeed(Deed::Sharpen);
  context.MarkChanged();
}

void Workshop::UnlockSocket(GearTypeEnum type) {
  GearSlot& slot = hero.equipment.At(type);
  const Cost cost{{}, itemPrices.SocketPrice(slot)};
  CheckAffordable(cost);
  // SocketPrice has already thrown if no socket is locked, so the pointer isn't null. The index is
  // kept because, once this socket is unlocked, the same call would find the next one.
  const auto index = static_cast<size_t>(slot.GetFirstLockedSocket() - slot.sockets.data());
  Pay(cost, {"unlock_socket_item", {{"slots", engine::NameOf(type)}, {"count", static_cast<int>(index)}}});
  slot.sockets[index].Unlock();
  context.MarkChanged();
}

static online::Details SocketDetails(GearTypeEnum slot, size_t socket, const Gem& gem) {
  online::Details details = gem.Details();
  details.emplace_back("slots", engine::NameOf(slot));
  details.emplace_back("socket_number", static_cast<int>(socket));
  return details;
}

// A gem already in the socket goes back to the bag.
void Workshop::AddGemInSocket(GearTypeEnum slot, const Gem& gem, size_t socket) {
  Socket& gemSocket = hero.equipment.At(slot).sockets.at(socket);
  if (!gemSocket.wasUnlocked) throw std::invalid_argument("This socket is locked");
  // Checked before the old gem goes back to the bag, so a gem that is already in the socket
  // doesn't count as one to insert.
  if (hero.resources.Peek(gem) == 0) throw std::invalid_argument("The hero does not have this gem");
  // The socket gets an object of its own with quantity 1, separate from the stack in the bag,
  // whose quantity changes independently.
  const auto inserted = std::static_pointer_cast<Gem>(gem.GetEmptyStack());
  inserted->SetQuantity(1);
  if (gemSocket.socketedStone.Value()) RemoveGemFromItem(slot, socket);
  hero.resources.TakeStack(*inserted, 1);
  gemSocket.socketedStone.SetValue(inserted);
  context.analytics.ReportEvent("in_socket", SocketDetails(slot, socket, *inserted));
  context.MarkChanged();
}

std::shared_ptr<const Gem> Workshop::RemoveGemFromItem(GearTypeEnum slot, size_t socket) {
  Socket& gemSocket = hero.equipment.At(slot).sockets.at(socket);
  // This pointer keeps the gem alive once the socket is empty. The bag gets a copy, so later
  // changes to its stack don't affect the gem returned here.
  const auto gem = gemSocket.socketedStone.Value();
  if (!gem) throw std::invalid_argument("There is no gem in this socket");
  gemSocket.socketedStone.SetValue(nullptr);
  hero.resources.Put(gem->Copy());
  context.analytics.ReportEvent("remove_gem", SocketDetails(slot, socket, *gem));
  context.MarkChanged();
  return gem;
}

// Gems

std::shared_ptr<const Gem> Workshop::Gain(Gem::GemTypeEnum type, int level, int amount, const online::Reason& reason) {
  const auto gems = ItemFactory(context.tables).GetGem(type, level);
  gems->SetQuantity(amount);
  hero.Gain(*gems, reason);
  return gems;
}

float Workshop::UpgradeGemChance(Gem::GemTypeEnum type, int level) const {
  // The chance is listed under the level to reach, but failures are counted under the level that
  // the gem has now. For an upgrade from 3 to 4, these are 4 and 3.
  return std::min(1.0f, itemPrices.UpgradeGemChance(type, level, hero.GetGemAttempts(type, level - 1)));
}

std::shared_ptr<const Gem> Workshop::UpgradeGem(Gem::GemTypeEnum type, int level) {
  const int currentLevel = level - 1;
  const Cost cost = itemPrices.GetGemUpgradeCost(type, level);
  // The hero must also have the gem to be raised, although a failed attempt doesn't use it up. So
  // more is checked here than is paid below.
  CheckAffordable(itemPrices.GetGemUpgradeNeeds(type, level));

  engine::Random random = hero.rolls.Take(fmt::format("gem {} {}", engine::NameOf(type), level));
  const bool succeeds = random.NextDouble() < UpgradeGemChance(type, level);
  Pay(cost, "upgrade_gem");
  // Counts as a deed whether or not the upgrade succeeds.
  hero.ReportDeed(Deed::ImproveGem);
  if (!succeeds) {
    hero.IncrementGemAttempts(type, currentLevel);  // raises the chance of the next attempt
    // Null tells the caller that the attempt failed. The cost is gone, but the gem is still there.
    return nullptr;
  }
  hero.ClearGemAttempts(type, currentLevel);

  // The new gem replaces the old one. Old double gems were part of the cost.
  if (!Gem::IsDouble(type)) hero.Spend(*ItemFactory(context.tables).GetGem(type, currentLevel), 1, "upgrade_gem");
  return Gain(type, level, 1, "upgrade_gem");
}

std::shared_ptr<const Gem> Workshop::UpgradeAllGems(Gem::GemTypeEnum type, int level) {
  // Single gems can fail, so each of their attempts needs a roll of its own. Double gems need none
  // and can be raised in one step.
  if (!Gem::IsDouble(type)) throw std::invalid_argument("Only double gems can be upgraded all at once");
  const Cost cost = itemPrices.GetGemUpgradeCost(type, level);
  CheckAffordable(cost);
  // At least 1, thanks to the check above. Seven gems of the level below make 3, if the gold is
  // enough, and one is left over. The new gems aren't raised any further.
  const int count = MaxAffordable(cost);
  Pay(Times(cost, count), "upgrade_all_gems");
  hero.ReportDeed(Deed::ImproveGem, count);
  return Gain(type, level, count, "upgrade_all_gems");
}

static Gem::GemTypeEnum CombinedType(const Gem& gem) {
  // Throws for vitality and double gems, so callers only go on with a type that has a result.
  const Gem::GemTypeEnum result = ItemPrices::CombinationResult(gem.gemType);
  if (gem.Level() > 1) throw std::invalid_argument("Gem is not level 1");
  return result;
}

std::shared_ptr<const Gem> Workshop::CombineGem(const Gem& gem) {
  const Gem::GemTypeEnum result = CombinedType(gem);
  const Cost cost = itemPrices.GetGemCombiningCost(gem.gemType);
  CheckAffordable(cost);
  Pay(cost, "combine_gems");
  return Gain(result, 1, 1, "combine_gems");
}

std::shared_ptr<const Gem> Workshop::CombineAllGems(const Gem& gem) {
  const Gem::GemTypeEnum result = CombinedType(gem);
  const Cost cost = itemPrices.GetGemCombiningCost(gem.gemType);
  CheckAffordable(cost);
  // Each combination takes one gem of either type: 5 strength and 3 vitality gems make 3 double
  // gems, if there is gold for them.
  const int count = MaxAffordable(cost);
  Pay(Times(cost, count), "combine_all_gems");
  return Gain(result, 1, count, "combine_all_gems");
}

// Tutorial

void Workshop::GrantMissing(const Cost& cost, std::string_view reason) {
  for (const auto& stack : cost.stacks) {
    // Fills up to the cost instead of adding all of it: if 10 are needed and the hero has 4, only
    // 6 are given.
    const int missing = stack->Quantity() - hero.resources.Peek(*stack);
    if (missing <= 0) continue;
    stack->SetQuantity(missing);
    hero.Gain(*stack, reason);
  }
  // Without the lower limit of 0, a hero with more gold than the cost would lose the difference.
  hero.ChangeGold(std::max(0, cost.gold - hero.Gold()), reason);
}

void Workshop::AddResourcesToCraftItem(GearTypeEnum slot, RarityEnum rarity, int level) {
  GrantMissing(itemPrices.GetCraftingCost(slot, rarity, level), "tutorial_craft_add_resources");
}

void Workshop::AddResourcesToSharpenSlot(GearTypeEnum slot) {
  // At maximum sharpness there is no next step to pay for, so GetSharpening throws and nothing is
  // granted.
  GrantMissing(itemPrices.GetSharpening(hero.equipment.At(slot)), "weapon_sharp");
}

}  // namespace model

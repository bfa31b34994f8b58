#pragma once
#include <memory>
#include <vector>

#include "game/model/items/ItemPrices.h"

namespace model {

class Hero;
struct Context;

// All operations on a hero's items. Each one checks everything first: if it throws, nothing has changed. Gear, slots
// and gems passed in must be the hero's own. Returned items are only for display.
class Workshop {
 public:
  using Stacks = std::vector<std::shared_ptr<Resource>>;

  explicit Workshop(Hero& hero);

  // Gear
  void Wear(std::shared_ptr<Gear> gear);
  void TakeOff(config::GearTypeEnum slot);
  int SellItem(std::shared_ptr<Gear> gear);  // returns the gold received
  Stacks RecycleItem(std::shared_ptr<Gear> gear);
  std::shared_ptr<const Gear> CraftItem(config::GearTypeEnum slot, config::RarityEnum rarity, int level);
  bool CanCraft(config::GearTypeEnum slot, config::RarityEnum rarity) const;  // with what the hero has, at their level

  // Sells or recycles gear that has just been found. It never enters the bag, where it would be announced as new.
  int SellFound(const Gear& gear, const online::Reason& reason);  // returns the gold received
  void RecycleFound(const Gear& gear, const online::Reason& reason);

  // Materials: turns units of the next lower rarity into this many of the given one.
  std::shared_ptr<const Resource> UpgradeResource(const Resource& kind, config::RarityEnum rarity, int count);

  // Slots
  void SharpenSlot(config::GearTypeEnum slot);
  void UnlockSocket(config::GearTypeEnum slot);  // the first locked one
  void AddGemInSocket(config::GearTypeEnum slot, const Gem& gem, size_t socket);
  std::shared_ptr<const Gem> RemoveGemFromItem(config::GearTypeEnum slot, size_t socket);

  // Gems: upgrading to a level, and combining in pairs. ItemPrices explains both. If an upgrade fails, the result is
  // null.
  float UpgradeGemChance(Gem::GemTypeEnum type, int level) const;
  std::shared_ptr<const Gem> UpgradeGem(Gem::GemTypeEnum type, int level);
  std::shared_ptr<const Gem> UpgradeAllGems(Gem::GemTypeEnum type, int level);  // double gems, as many as affordable
  std::shared_ptr<const Gem> CombineGem(const Gem& gem);
  std::shared_ptr<const Gem> CombineAllGems(const Gem& gem);
  int MaxAffordable(const ItemPrices::Resources& cost) const;  // how many times the hero can afford it

  // For the tutorial: gives the hero whatever is missing for the cost.
  void AddResourcesToCraftItem(config::GearTypeEnum slot, config::RarityEnum rarity, int level);
  void AddResourcesToSharpenSlot(config::GearTypeEnum slot);

 private:
  using Cost = ItemPrices::Resources;

  void CheckAffordable(const Cost& cost, const char* missing = "Not enough resources.") const;
  void Pay(const Cost& cost, const online::Reason& reason);
  void GrantMissing(const Cost& cost, std::string_view reason);
  void RemoveFromBag(const std::shared_ptr<Gear>& gear);
  std::shared_ptr<const Gem> Gain(Gem::GemTypeEnum type, int level, int amount, const online::Reason& reason);
  void Sell(const Gear& gear, int price);
  void Recycle(const Gear& gear, const Stacks& yield);

  Hero& hero;
  Context& context;
  const ItemPrices itemPrices;
};

}  // namespace model

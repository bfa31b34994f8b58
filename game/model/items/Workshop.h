#pragma once
#include <memory>
#include <vector>

#include "game/model/account/AutoOperationLootSetting.h"
#include "game/model/items/CraftStuff.h"

namespace model {

class Character;
struct Context;

// Whatever changes a hero's things. An operation checks everything first: when it throws, nothing has changed. Then it
// pays, takes and puts away what it made. Gear, slots and gems are the hero's own; what is returned is only to be
// shown.
class Workshop {
 public:
  using Stacks = std::vector<std::shared_ptr<Resource>>;

  explicit Workshop(Character& hero);

  // Gear
  void Wear(std::shared_ptr<Gear> gear);
  void TakeOff(config::GearTypeEnum slot);
  int SellItem(std::shared_ptr<Gear> gear);  // returns its price
  Stacks RecycleItem(std::shared_ptr<Gear> gear);
  std::shared_ptr<const Gear> CraftItem(config::GearTypeEnum slot, config::RarityEnum rarity, int level);

  // New gear goes into the bag, unless the player wants such gear sold or recycled. What a full bag can't take is sold.
  int TryToPut(const std::shared_ptr<Gear>& found, AutoOperationLootSetting::ActionType wish,
               const online::Reason& reason);
  // Pieces that were found while nobody played, and never were more than a number.
  int SellNonExistentItems(config::RarityEnum rarity, int level, int amount);
  Stacks RecycleNonExistentItems(config::RarityEnum rarity, int level, int amount);

  // Materials: turns those of the rarity below into so many of this rarity.
  std::shared_ptr<const Resource> UpgradeResource(const Resource& kind, config::RarityEnum rarity, int count);

  // Slots
  void SharpSlot(config::GearTypeEnum slot);
  void UnlockSocketItem(config::GearTypeEnum slot);  // the first that is locked
  void AddGemInSocket(config::GearTypeEnum slot, const Gem& gem, size_t socket);
  std::shared_ptr<const Gem> RemoveGemFromItem(config::GearTypeEnum slot, size_t socket);

  // Gems, which are raised to a level, or merged in twos. Raising a single gem can fail: then there is none, the gem
  // itself stays, and the next try has a better chance.
  float UpgradeGemChance(Gem::GemTypeEnum type, int level) const;
  std::shared_ptr<const Gem> UpgradeGem(Gem::GemTypeEnum type, int level);
  std::shared_ptr<const Gem> UpgradeAllGems(Gem::GemTypeEnum type, int level);  // double gems, as many as he can pay
  std::shared_ptr<const Gem> CombineGem(const Gem& gem);
  std::shared_ptr<const Gem> CombineAllGems(const Gem& gem);
  int CountPayable(const CraftStuff::Resources& cost) const;  // how often he can pay it

  // For lessons: what he lacks of the cost.
  void AddResourcesToCraftItem(config::GearTypeEnum slot, config::RarityEnum rarity, int level);
  void AddResourcesToSharpSlot(config::GearTypeEnum slot);
  void AddGoldToUnlockSocket(config::GearTypeEnum slot);

 private:
  using Cost = CraftStuff::Resources;

  void Expect(const Cost& cost, const char* missing = "Not enough resources.") const;
  void Pay(const Cost& cost, const online::Reason& reason);
  void Provide(const Cost& cost, std::string_view reason);
  void Take(const std::shared_ptr<Gear>& gear);
  std::shared_ptr<const Gem> Gain(Gem::GemTypeEnum type, int level, int amount, const online::Reason& reason);
  int Sell(const Gear& gear);
  Stacks Recycle(const Gear& gear);

  Character& hero;
  Context& context;
  const CraftStuff craft;
};

}  // namespace model

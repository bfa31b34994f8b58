#pragma once
#include <memory>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/config/Currency.h"
#include "game/config/PlayerClass.h"
#include "game/model/items/Stackable.h"

namespace config {
struct EquipmentTiersRow;
struct ImprovedRewardChestRow;
struct RewardChestItem;
struct RewardChestRow;
struct Tables;
}  // namespace config
namespace engine {
class Random;
}

namespace model {

// The hero that gear is made for.
struct Wearer {
  config::PlayerClass playerClass{};
  config::PlayerSex sex{};
};

// Creates every item that the game hands out.
//
// Each piece of gear has a row in the tables. Most gear is ordinary: functions that get its level limit it to those
// that heroes can reach. Special gear, for example from offers in the shop, is only made from its row. It may have a
// higher level, and has rarities of its own, from RarityEnum::Special on.
class ItemFactory {
 public:
  explicit ItemFactory(const config::Tables& tables) : tables(tables) {}

  int ClampItemLevel(int level) const;  // to the levels of ordinary gear
  static Tier GetTier(const config::EquipmentTiersRow& row);
  // The ordinary gear of this kind that the hero can wear, with the closest level
  const config::EquipmentTiersRow& FindGear(config::GearTypeEnum type, int level, Wearer wearer) const;

  // Starting items of a new hero
  std::vector<std::shared_ptr<Gear>> GetStartGear(Wearer wearer) const;
  std::vector<std::shared_ptr<Token>> GetStartConsumables() const;

  std::shared_ptr<Gem> GetGem(Gem::GemTypeEnum type, int level) const;
  std::shared_ptr<Token> GetToken(config::TokenTypesEnum type, int amount) const;
  std::shared_ptr<Resource> GetResource(Resource::ResourceEnum type, config::RarityEnum rarity, int amount) const;
  std::shared_ptr<Frame> GetFrame(config::FrameEnum type, config::RarityEnum rarity, int amount) const;
  std::shared_ptr<Gear> GetGear(const config::EquipmentTiersRow& row, config::RarityEnum rarity,
                                std::vector<Attribute> attributes) const;
  std::shared_ptr<Gear> GetGear(config::GearTypeEnum type, config::RarityEnum rarity, int level, Wearer wearer,
                                std::vector<Attribute> attributes = {}) const;

  // Random items
  config::RarityEnum GetRandomRarity(engine::Random& random, bool isBoss = false) const;  // of ordinary gear
  static config::GearTypeEnum GetRandomGearType(engine::Random& random);
  std::shared_ptr<Gear> GetRandomGear(config::GearTypeEnum type, config::RarityEnum rarity, int level, Wearer wearer,
                                      engine::Random& random) const;  // ordinary gear
  // The higher the rarity, the more attributes. The level determines the points for each of them. Special gear has
  // exactly these points. In ordinary gear, some attributes have more and others less, but the total is the same.
  std::vector<Attribute> GetRandomAttributes(config::GearTypeEnum type, config::RarityEnum rarity, int level,
                                             engine::Random& random) const;
  std::shared_ptr<Item> GetRewardFromChest(const config::RewardChestItem& chest, Wearer wearer,
                                           engine::Random& random) const;
  // Null if the hero's level is too low.
  std::shared_ptr<Item> GetRewardFromChest(const config::ImprovedRewardChestRow& chest, Wearer wearer, int heroLevel,
                                           engine::Random& random) const;

  // How many of these pieces have each rarity. Isn't random: the shares always correspond to the weights.
  engine::OrderedMap<config::RarityEnum, int> SplitByRarity(int pieces) const;

 private:
  std::shared_ptr<Item> GetReward(const config::RewardChestRow& row, Wearer wearer, engine::Random& random) const;

  const config::Tables& tables;
};

}  // namespace model

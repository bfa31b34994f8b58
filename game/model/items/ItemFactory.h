#pragma once
#include <memory>
#include <vector>

#include "game/config/StuffTables.h"
#include "game/model/items/Stackable.h"

namespace engine {
class Random;
}

namespace model {

// For whom gear is made.
struct Wearer {
  config::PlayerClass Class{};
  config::PlayerSex Sex{};
};

// Makes every item that the game hands out.
class ItemFactory {
 public:
  explicit ItemFactory(const config::StuffTables& stuff) : stuff(stuff) {}

  int ClampItemLevel(int level) const;
  static Tier GetTier(const config::EquipmentTiersMap& row);
  // The make that fits class, sex and slot, at the item level or as near as there is one.
  Tier GetTier(config::PlayerClass playerClass, config::PlayerSex playerSex, config::GearTypeEnum type, int itemLevel,
               bool isSpecial) const;

  // What a new hero begins with
  std::vector<std::shared_ptr<Gear>> GetStartGears(Wearer wearer) const;
  std::vector<std::shared_ptr<Token>> GetStartConsumables() const;

  std::shared_ptr<Gem> GetGem(Gem::GemTypeEnum type, int level) const;
  std::shared_ptr<Token> GetToken(config::TokenTypesEnum type, int amount) const;
  std::shared_ptr<Resource> GetResource(Resource::ResourceEnum type, config::RarityEnum rarity, int amount) const;

  // Gear with these attributes; special ones keep a level that no hero reaches.
  std::shared_ptr<Gear> GetGear(config::GearTypeEnum type, config::RarityEnum rarity, int level, Wearer wearer,
                                bool isSpecial, std::vector<Attribute> attributes) const;

  // By chance
  config::RarityEnum GetRandomRarity(bool isBoss, engine::Random& random) const;
  static config::GearTypeEnum GetRandomGearType(engine::Random& random);
  // Each rarity brings more attributes. Ordinary gear shares out the points of the slot by chance, special gear has all
  // of them on each.
  std::vector<Attribute> GetRandomAttributes(config::GearTypeEnum type, config::RarityEnum rarity, int level,
                                             engine::Random& random) const;
  std::shared_ptr<Gear> GetRandomGear(config::GearTypeEnum type, config::RarityEnum rarity, int level, Wearer wearer,
                                      engine::Random& random) const;
  std::shared_ptr<Item> GetRewardFromChest(const config::RewardChestItem& chest, Wearer wearer,
                                           engine::Random& random) const;
  // May be none for a hero of a low level.
  std::shared_ptr<Item> GetRewardFromChest(const config::ImprovedRewardChestMap& chest, Wearer wearer, int heroLevel,
                                           engine::Random& random) const;

  // Many pieces at once, as numbers
  static engine::OrderedMap<config::GearTypeEnum, int> GetRandomGearTypeKits(int amount, engine::Random& random);
  engine::OrderedMap<config::RarityEnum, int> GetRandomRarityKits(int amount) const;  // shared out, not by chance

 private:
  std::shared_ptr<Item> GetReward(const config::RewardChestMap& chest, Wearer wearer, engine::Random& random) const;

  const config::StuffTables& stuff;
};

class ParameterFactory {
 public:
  explicit ParameterFactory(const config::StuffTables& stuff) : stuff(stuff) {}

  // What all gear of a slot has, whatever its attributes.
  Parameter GetImplicitParameter(config::GearTypeEnum gearType, config::RarityEnum rarity, int level) const;

 private:
  const config::StuffTables& stuff;
};

}  // namespace model

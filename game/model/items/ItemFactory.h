#pragma once
#include <memory>
#include <vector>

#include "game/config/StuffTables.h"
#include "game/model/items/Stackable.h"

namespace engine {
class Random;
}

namespace model {

// The hero that gear is made for.
struct Wearer {
  config::PlayerClass Class{};
  config::PlayerSex Sex{};
};

// Creates every item that the game hands out.
class ItemFactory {
 public:
  explicit ItemFactory(const config::StuffTables& stuff) : stuff(stuff) {}

  int ClampItemLevel(int level) const;
  static Tier GetTier(const config::EquipmentTiersMap& row);
  // The tier for this class, sex and slot whose item level is closest.
  Tier GetTier(config::PlayerClass playerClass, config::PlayerSex playerSex, config::GearTypeEnum type, int itemLevel,
               bool isSpecial = false) const;

  // Starting items of a new hero
  std::vector<std::shared_ptr<Gear>> GetStartGears(Wearer wearer) const;
  std::vector<std::shared_ptr<Token>> GetStartConsumables() const;

  std::shared_ptr<Gem> GetGem(Gem::GemTypeEnum type, int level) const;
  std::shared_ptr<Token> GetToken(config::TokenTypesEnum type, int amount) const;
  std::shared_ptr<Resource> GetResource(Resource::ResourceEnum type, config::RarityEnum rarity, int amount) const;
  std::shared_ptr<Frame> GetFrame(config::FrameEnum type, config::RarityEnum rarity, int amount) const;

  // Gear with the given attributes. Special gear may have a level that no hero reaches.
  std::shared_ptr<Gear> GetGear(config::GearTypeEnum type, config::RarityEnum rarity, int level, Wearer wearer,
                                std::vector<Attribute> attributes = {}, bool isSpecial = false) const;

  // Random items
  config::RarityEnum GetRandomRarity(engine::Random& random, bool isBoss = false) const;
  static config::GearTypeEnum GetRandomGearType(engine::Random& random);
  // Higher rarities have more attributes. Special gear has the same number of points for each of them; ordinary gear
  // distributes the same total randomly.
  std::vector<Attribute> GetRandomAttributes(config::GearTypeEnum type, config::RarityEnum rarity, int level,
                                             engine::Random& random) const;
  std::shared_ptr<Gear> GetRandomGear(config::GearTypeEnum type, config::RarityEnum rarity, int level, Wearer wearer,
                                      engine::Random& random) const;
  std::shared_ptr<Item> GetRewardFromChest(const config::RewardChestItem& chest, Wearer wearer,
                                           engine::Random& random) const;
  // Null if the hero's level is too low.
  std::shared_ptr<Item> GetRewardFromChest(const config::ImprovedRewardChestMap& chest, Wearer wearer, int heroLevel,
                                           engine::Random& random) const;

  // Many pieces at once, as counts only
  static engine::OrderedMap<config::GearTypeEnum, int> GetRandomGearTypeKits(int amount, engine::Random& random);
  engine::OrderedMap<config::RarityEnum, int> GetRandomRarityKits(int amount) const;  // by weight, not random

 private:
  std::shared_ptr<Item> GetReward(const config::RewardChestMap& row, Wearer wearer, engine::Random& random) const;

  const config::StuffTables& stuff;
};

class ParameterFactory {
 public:
  explicit ParameterFactory(const config::StuffTables& stuff) : stuff(stuff) {}

  // The stat that all gear of this slot has, whatever its attributes.
  Parameter GetImplicitParameter(config::GearTypeEnum gearType, config::RarityEnum rarity, int level) const;

 private:
  const config::StuffTables& stuff;
};

}  // namespace model

#pragma once
#include <memory>
#include <vector>

#include "game/config/StuffTables.h"
#include "game/model/Stackable.h"

namespace engine {
class Random;
}

namespace config {

// For whom gear is made.
struct Wearer {
  PlayerClass Class{};
  PlayerSex Sex{};
};

// Makes every item that the game hands out.
class ItemFactory {
 public:
  explicit ItemFactory(const StuffTables& stuff) : stuff(stuff) {}

  int ClampItemLevel(int level) const;
  // The make that fits class, sex and slot, at the item level or as near as there is one.
  model::Tier GetTier(PlayerClass playerClass, PlayerSex playerSex, GearTypeEnum type, int itemLevel,
                      bool isSpecial) const;

  // What a new hero begins with
  std::vector<std::shared_ptr<model::Gear>> GetStartGears(Wearer wearer) const;
  std::vector<std::shared_ptr<model::Token>> GetStartConsumables() const;

  std::shared_ptr<model::Gem> GetGem(model::Gem::GemTypeEnum type, int level) const;
  std::shared_ptr<model::Token> GetToken(TokenTypesEnum type, int amount) const;
  std::shared_ptr<model::Resource> GetResource(model::Resource::ResourceEnum type, RarityEnum rarity, int amount) const;

  // Gear with these attributes; special ones keep a level that no hero reaches.
  std::shared_ptr<model::Gear> GetGear(GearTypeEnum type, RarityEnum rarity, int level, Wearer wearer, bool isSpecial,
                                       std::vector<model::Attribute> attributes) const;

  // By chance
  RarityEnum GetRandomRarity(bool isBoss, engine::Random& random) const;
  static GearTypeEnum GetRandomGearType(engine::Random& random);
  // Each rarity brings more attributes. Ordinary gear shares out the points of the slot by chance, special gear has all
  // of them on each.
  std::vector<model::Attribute> GetRandomAttributes(GearTypeEnum type, RarityEnum rarity, int level,
                                                    engine::Random& random) const;
  std::shared_ptr<model::Gear> GetRandomGear(GearTypeEnum type, RarityEnum rarity, int level, Wearer wearer,
                                             engine::Random& random) const;
  std::shared_ptr<model::Item> GetRewardFromChest(const RewardChestItem& chest, Wearer wearer,
                                                  engine::Random& random) const;

 private:
  const StuffTables& stuff;
};

class ParameterFactory {
 public:
  explicit ParameterFactory(const StuffTables& stuff) : stuff(stuff) {}

  // What all gear of a slot has, whatever its attributes.
  model::Parameter GetImplicitParameter(GearTypeEnum gearType, RarityEnum rarity, int level) const;

 private:
  const StuffTables& stuff;
};

}  // namespace config

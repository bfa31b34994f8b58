#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/model/items/Gear.h"

namespace model {

// Items stack if all of this is equal.
struct StackKind {
  Item::TypeEnum type{};
  int subType = 0;        // type of resource or token
  int rarityOrLevel = 0;  // rarity, or the level of a gem
  int variant = 0;        // type of gem or frame
  bool operator==(const StackKind&) const = default;
};

// A stack of identical items.
class Stackable : public Item, public config::ICellQuantity {
 public:
  int Quantity() const override { return quantity; }
  void SetQuantity(int value) { quantity = value; }

  virtual StackKind Kind() const = 0;
  virtual std::shared_ptr<Stackable> GetEmptyStack() const = 0;  // of the same kind
  std::shared_ptr<Stackable> Copy() const;

  int max = 50;  // limit for merging stacks; those found as loot can be larger

 protected:
  std::shared_ptr<Stackable> CopyPropertiesTo(std::shared_ptr<Stackable> stack) const;

 private:
  int quantity = 0;
};

// Crafting material.
class Resource : public Stackable {
 public:
  // Saves contain these numbers, so only add new members at the end.
  enum class ResourceEnum { Clothes, Leather, Wood, Metal, Soul, Gem, Frame };

  explicit Resource(ResourceEnum type) : resourceType(type) {}
  TypeEnum Type() const override { return TypeEnum::Resources; }
  std::string TypeID() const override;
  save::Item Write() const override;
  StackKind Kind() const override;
  online::Details Details() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;

  const ResourceEnum resourceType;
};

// Raises an attribute when placed in a socket. A double gem, such as VitalityStrength, raises two.
class Gem : public Resource, public config::ICellLevel {
 public:
  // Saves contain these numbers, so only add new members at the end.
  enum class GemTypeEnum {
    Strength,
    Intelligence,
    Dexterity,
    Vitality,
    VitalityStrength,
    VitalityIntelligence,
    VitalityDexterity
  };

  Gem(GemTypeEnum type, int level) : Resource(ResourceEnum::Gem), gemType(type), level(level) {}
  std::string TypeID() const override;
  save::Item Write() const override;
  StackKind Kind() const override;
  online::Details Details() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;
  int Level() const override { return level; }
  bool IsDouble() const { return IsDouble(gemType); }
  static bool IsDouble(GemTypeEnum type) { return type >= GemTypeEnum::VitalityStrength; }
  bool IsCombinable() const { return gemType < GemTypeEnum::Vitality && Level() == 1; }

  const GemTypeEnum gemType;
  std::vector<Attribute> attributes;

 private:
  const int level;
};

// The base for crafting gear of one kind.
class Frame : public Resource {
 public:
  explicit Frame(config::FrameEnum type) : Resource(ResourceEnum::Frame), frameType(type) {}
  std::string TypeID() const override;
  save::Item Write() const override;
  StackKind Kind() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;

  const config::FrameEnum frameType;
};

// Admits the hero to the maze or the tower.
class Token : public Stackable {
 public:
  explicit Token(config::TokenTypesEnum type) : tokenType(type) {}
  TypeEnum Type() const override { return TypeEnum::Consumables; }
  std::string TypeID() const override;
  save::Item Write() const override;
  StackKind Kind() const override;
  online::Details Details() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;

  const config::TokenTypesEnum tokenType;
};

}  // namespace model

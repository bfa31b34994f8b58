#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/model/items/Gear.h"

namespace model {

// What lies on one stack has all of this in common.
struct StackKind {
  Item::TypeEnum Type{};
  int Thing = 0;  // of that type,
  int Grade = 0;  // its rarity or level,
  int Shape = 0;  // and what only gems and frames have
  bool operator==(const StackKind&) const = default;
};

// A number of equal things.
class Stackable : public Item, public config::ICellQuantityItemView {
 public:
  const foundation::ModelPInt& QuantityModel() const override { return quantity; }
  int Quantity() const { return quantity; }
  void SetQuantity(int value) { quantity.SetValue(value); }

  virtual StackKind Kind() const = 0;
  virtual std::shared_ptr<Stackable> GetEmptyStack() const = 0;  // of the same kind
  std::shared_ptr<Stackable> Copy() const;

  int Max = 50;  // so many are put together; a stack that is found can be higher

 protected:
  std::shared_ptr<Stackable> Alike(std::shared_ptr<Stackable> stack) const;

 private:
  foundation::ModelPInt quantity;
};

// What gear is made of.
class Resource : public Stackable {
 public:
  enum class ResourceEnum { Clothes, Leather, Wood, Metal, Soul, Gem, Frame };

  explicit Resource(ResourceEnum type) : ResourceType(type) {}
  TypeEnum Type() const override { return TypeEnum::Resources; }
  std::string TypeID() const override;
  StackKind Kind() const override;
  online::Details Details() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;

  const ResourceEnum ResourceType;
};

// Raises attributes from a socket of a slot.
class Gem : public Resource, public config::ICellLevelItemView {
 public:
  enum class GemTypeEnum {
    Strength,
    Intelligence,
    Dexterity,
    Vitality,
    VitalityStrength,
    VitalityIntelligence,
    VitalityDexterity
  };

  Gem(GemTypeEnum type, int level) : Resource(ResourceEnum::Gem), GemType(type), LevelModel(level) {}
  std::string TypeID() const override;
  StackKind Kind() const override;
  online::Details Details() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;
  int Level() const override { return LevelModel; }
  bool IsDouble() const { return IsDouble(GemType); }
  static bool IsDouble(GemTypeEnum type) { return type >= GemTypeEnum::VitalityStrength; }
  bool IsCombinable() const { return GemType < GemTypeEnum::Vitality && Level() == 1; }

  const GemTypeEnum GemType;
  foundation::ModelPInt LevelModel;
  std::vector<Attribute> Attributes;
};

// What gear of a kind is made on.
class Frame : public Resource {
 public:
  explicit Frame(config::FrameEnum type) : Resource(ResourceEnum::Frame), FrameType(type) {}
  std::string TypeID() const override;
  StackKind Kind() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;

  const config::FrameEnum FrameType;
};

// Lets the hero into the maze or the tower.
class Token : public Stackable {
 public:
  explicit Token(config::TokenTypesEnum type) : TokenType(type) {}
  TypeEnum Type() const override { return TypeEnum::Consumables; }
  std::string TypeID() const override;
  StackKind Kind() const override;
  online::Details Details() const override;
  std::shared_ptr<Stackable> GetEmptyStack() const override;

  const config::TokenTypesEnum TokenType;
};

}  // namespace model

#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/config/GearType.h"
#include "game/config/Parameters.h"
#include "game/model/items/Item.h"

namespace model {

// Defines the name and the look of a piece of gear.
struct Tier {
  std::string id;
  int level = 0;
  config::SubTierEnum subTier = config::SubTierEnum::A;
  std::string localeID;
  std::string resourceID;  // for example dwarf_helmet; its model and its icon are named after it

  std::string Look() const;  // as in file names in content/models, for example 3a
};

struct Parameter {
  config::ParameterEnum type{};
  float value = 0;
};

struct Attribute {
  config::AttributeEnum type{};
  float value = 0;
};

class Gear : public Item, public config::ICellLevel {
 public:
  TypeEnum Type() const override { return TypeEnum::Equipment; }
  std::string TypeID() const override;
  online::Details Details() const override;
  save::Item Write() const override;
  int Level() const override { return level; }
  void SetLevel(int value) { level = value; }
  std::shared_ptr<Gear> Copy() const;

  config::GearTypeEnum slot{};
  std::string id;
  Parameter implicit;  // the stat that all gear of its slot has
  std::vector<Attribute> attributes;
  Tier tier;

 private:
  int level = 0;
};

}  // namespace model

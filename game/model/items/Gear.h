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
  std::string ID;
  int Level = 0;
  config::SubTierEnum SubTier = config::SubTierEnum::A;
  std::string LocaleID;
  std::string ResourceID;  // for example dwarf_helmet; its model and its icon are named after it

  std::string Look() const;  // as in file names in content/models, for example 3a
};

struct Parameter {
  config::ParameterEnum Type{};
  float Value = 0;
};

struct Attribute {
  config::AttributeEnum Type{};
  float Value = 0;
};

float PowerOf(const std::vector<Attribute>& attributes);

class Gear : public Item, public config::ICellLevel {
 public:
  TypeEnum Type() const override { return TypeEnum::Equipment; }
  std::string TypeID() const override;
  online::Details Details() const override;
  save::Item Write() const override;
  int Level() const override { return level; }
  void SetLevel(int value) { level = value; }
  std::shared_ptr<Gear> Copy() const;
  float Power() const { return Implicit.Value + PowerOf(Attributes); }  // for comparing gear

  config::GearTypeEnum Slot{};
  std::string ID;
  Parameter Implicit;  // the stat that all gear of its slot has
  std::vector<Attribute> Attributes;
  model::Tier Tier;

 private:
  int level = 0;
};

}  // namespace model

#pragma once
#include "game/config/Rarity.h"
#include "game/foundation/ModelItem.h"

// What an item cell can show of a thing, whatever it is.
namespace config {

struct ICellItemView {
  virtual ~ICellItemView() = default;
  virtual RarityEnum Rarity() const = 0;
};

struct ICellQuantityItemView {
  virtual ~ICellQuantityItemView() = default;
  virtual const foundation::ModelPInt& QuantityModel() const = 0;
};

struct ICellLevelItemView {
  virtual ~ICellLevelItemView() = default;
  virtual int Level() const = 0;
};

}  // namespace config

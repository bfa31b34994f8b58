#pragma once
#include "game/config/Rarity.h"
#include "game/foundation/ModelItem.h"

// Interfaces for anything that an item cell can display.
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

#pragma once
#include "game/config/Rarity.h"

// Interfaces for anything that an item cell can display.
namespace config {

struct ICellContent {
  virtual ~ICellContent() = default;
  virtual RarityEnum Rarity() const = 0;
};

struct ICellQuantity {
  virtual ~ICellQuantity() = default;
  virtual int Quantity() const = 0;
};

struct ICellLevel {
  virtual ~ICellLevel() = default;
  virtual int Level() const = 0;
};

}  // namespace config

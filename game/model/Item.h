#pragma once
#include "game/model/CellViews.h"

namespace model {

// Anything a hero can own: gear, or a stack of resources, gems or tokens.
class Item : public ICellItemView {
 public:
  config::RarityEnum Rarity() const override { return rarity; }
  void SetRarity(config::RarityEnum value) { rarity = value; }

 private:
  config::RarityEnum rarity = config::RarityEnum::Common;
};

}  // namespace model

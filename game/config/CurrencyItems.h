#pragma once
#include "game/config/CellContent.h"

namespace config {

// An amount of currency that item cells can display like an item.
class CurrencyItem : public ICellContent, public ICellQuantity {
 public:
  explicit CurrencyItem(int amount) : quantity(amount) {}
  RarityEnum Rarity() const override { return rarity; }
  void SetRarity(RarityEnum value) { rarity = value; }
  int Quantity() const override { return quantity; }
  void SetQuantity(int value) { quantity = value; }

 private:
  RarityEnum rarity = RarityEnum::Common;
  int quantity;
};

struct GoldItem : CurrencyItem {
  using CurrencyItem::CurrencyItem;
};
struct CrystalsItem : CurrencyItem {
  using CurrencyItem::CurrencyItem;
};

}  // namespace config

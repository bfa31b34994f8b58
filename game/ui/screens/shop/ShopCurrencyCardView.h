#pragma once
#include "engine/ui/Label.h"
#include "game/shop/CurrencyPacks.h"

namespace ui {

class Pile;
class PriceLabel;

// A pack of gold or crystals. For gold, the game asks for confirmation; for real money, the store does.
class ShopCurrencyCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ShopCurrencyCardView>& d);
  void Show(const shop::CurrencyPack& newPack, int size);  // `size`: its rank among similar packs, from 1
  void Buy();

 private:
  shop::CurrencyPack pack;
  engine::Ref<Pile> pile;
  engine::Ref<engine::Label> quantity, oldQuantity, tag;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui

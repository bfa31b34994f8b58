#pragma once
#include "engine/ui/Label.h"
#include "game/shop/CurrencyPacks.h"
#include "game/ui/controls/DoubleTap.h"

namespace ui {

class Pile;
class PriceLabel;

// A pack of gold or crystals. For gold the player is asked first; for money the store asks him.
class ShopCurrencyCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ShopCurrencyCardView>& d);
  void Show(const shop::CurrencyPack& shown, int size);  // among its like, from 1
  void Buy();

 private:
  shop::CurrencyPack pack;
  DoubleTap taps;
  engine::Ref<Pile> pile;
  engine::Ref<engine::Label> quantity, oldQuantity, tag;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui

#pragma once
#include "engine/ui/Label.h"
#include "game/model/account/MarketStock.h"

namespace ui {

class CellView;
class PriceLabel;

// An item on the market. Pressing it or its price asks whether to buy it.
class ShopItemCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ShopItemCardView>& d);
  void Show(const model::MarketOffer& newOffer);
  void Buy();

 private:
  model::MarketOffer offer;
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, kind, discount, oldPrice;
  engine::Ref<PriceLabel> price;
  engine::Ref<engine::Object> sold;
};

}  // namespace ui

#pragma once
#include "engine/ui/Label.h"
#include "game/config/ShopRecords.h"

namespace shop {
class SpecialOffer;
}

namespace ui {

class ProductFigure;
class TimerView;

// A companion or a complete set of gear, cheaper during a special offer. Pressing it shows the details.
class SpecialShopProductCardView : public engine::Component {
 public:
  static void Describe(engine::Description<SpecialShopProductCardView>& d);
  void Show(const config::SpecialProductsRow& newProduct);
  void Open();
  void OnUpdate() override;

 private:
  const config::SpecialProductsRow* product = nullptr;
  const shop::SpecialOffer* offer = nullptr;  // null if there is none
  engine::Ref<engine::Object> showcase;
  engine::Ref<ProductFigure> figure;
  engine::Ref<engine::Label> title, kind, description, discount, oldPrice, price;
  engine::Ref<TimerView> timer;
};

}  // namespace ui

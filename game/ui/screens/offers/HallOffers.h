#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace config {
struct SpecialOffersRow;
struct SpecialProductsRow;
}  // namespace config

namespace ui {

class ProductFigure;
class TimerView;

// An active special offer in the hall. Pressing it shows the details.
class HallOfferCard : public engine::Component {
 public:
  static void Describe(engine::Description<HallOfferCard>& d);
  void OnUpdate() override;
  void Show(const config::SpecialProductsRow& newProduct, const config::SpecialOffersRow& newOffer);
  void Open();

 private:
  const config::SpecialProductsRow* product = nullptr;
  const config::SpecialOffersRow* offer = nullptr;
  engine::Ref<ProductFigure> figure;
  engine::Ref<engine::Label> discount;
  engine::Ref<TimerView> timer;
};

// The hero's active special offers, at most one for each kind of product.
class HallOffers : public View {
 public:
  static void Describe(engine::Description<HallOffers>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<HallOfferCard> card;
};

}  // namespace ui

#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace shop {
class SpecialOffer;
}

namespace ui {

class ProductFigure;
class TimerView;

// An active special offer in the hall. Pressing it shows the details.
class HallOfferCard : public engine::Component {
 public:
  static void Describe(engine::Description<HallOfferCard>& d);
  void OnUpdate() override;
  void Show(const shop::SpecialOffer& newOffer);
  void Open();

 private:
  const shop::SpecialOffer* offer = nullptr;
  engine::Ref<ProductFigure> figure;
  engine::Ref<engine::Label> discount;
  engine::Ref<TimerView> timer;
};

// The hero's active special offers, at most one for each kind of product.
class HallOffers : public View {
 public:
  static void Describe(engine::Description<HallOffers>& d);

 private:
  void Refresh() override;

  engine::Ref<HallOfferCard> card;
};

}  // namespace ui

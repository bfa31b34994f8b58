#pragma once
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"

namespace config {
struct SpecialOffersMap;
struct SpecialProductsMap;
}  // namespace config

namespace ui {

class ProductFigure;
class TimerView;

// An active special offer in the hall. Pressing it shows the details.
class InmenuSpecialOfferPreviewCardView : public engine::Component {
 public:
  static void Describe(engine::Description<InmenuSpecialOfferPreviewCardView>& d);
  void OnUpdate() override;
  void Show(const config::SpecialProductsMap& newProduct, const config::SpecialOffersMap& newOffer);
  void Open();

 private:
  const config::SpecialProductsMap* product = nullptr;
  const config::SpecialOffersMap* offer = nullptr;
  engine::Ref<ProductFigure> figure;
  engine::Ref<engine::Label> discount;
  engine::Ref<TimerView> timer;
};

// The hero's active special offers, at most one for each kind of product.
class InmenuSpecialOffersPreviewHolder : public View {
 public:
  static void Describe(engine::Description<InmenuSpecialOffersPreviewHolder>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<InmenuSpecialOfferPreviewCardView> card;
};

}  // namespace ui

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

// A running offer in the hall. A press shows what it is about.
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

// The offers that run for the hero, one of each kind of product.
class InmenuSpecialOffersPreviewHolder : public View {
 public:
  static void Describe(engine::Description<InmenuSpecialOffersPreviewHolder>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<InmenuSpecialOfferPreviewCardView> card;
};

}  // namespace ui

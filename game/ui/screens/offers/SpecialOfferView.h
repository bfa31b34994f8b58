#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/windows/Window.h"

namespace config {
struct SpecialOffersMap;
struct SpecialProductsMap;
}  // namespace config

namespace ui {

class InfoView;
class ProductFigure;
class TimerView;

// Sells a special product: a set, worn by the hero himself, with each of its pieces, or a companion with what it
// brings. While an offer runs for it, the window says for how long. It closes with the offer, and once the product is
// bought.
class SpecialOfferView : public Window {
 public:
  static void Describe(engine::Description<SpecialOfferView>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "SpecialOffer"; }

  void Show(const config::SpecialProductsMap& newProduct);
  void Buy();

 private:
  void Refresh() override;
  void ShowPrice();
  void ShowSet();
  void ShowCompanion();

  const config::SpecialProductsMap* product = nullptr;
  const config::SpecialOffersMap* offer = nullptr;  // none runs for it

  engine::Ref<ProductFigure> figure;
  engine::Ref<engine::Panel> stage, sheet;
  engine::Ref<engine::Label> caption, title, kind, description;
  engine::Ref<TimerView> timer;
  engine::Ref<engine::Object> slots, power;  // of a set
  engine::Ref<engine::Label> powerValue;
  engine::Ref<engine::Element> gifts;  // of a companion
  engine::Ref<InfoView> gift;
  engine::Ref<engine::Object> sale, oldPrice;  // while an offer runs
  engine::Ref<engine::Label> discount, priceBefore, price;
};

}  // namespace ui

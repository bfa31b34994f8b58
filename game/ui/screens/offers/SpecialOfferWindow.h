#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/windows/Window.h"

namespace config {
struct SpecialProductsRow;
}
namespace shop {
class SpecialOffer;
}

namespace ui {

class InfoRow;
class ProductFigure;
class TimerView;

// Sells a special product: a set, worn by the hero and listed piece by piece, or a companion with its bonuses. During a
// special offer, it shows the time left. It closes when that offer ends, or when the product is no longer sold to the
// hero.
class SpecialOfferWindow : public Window {
 public:
  static void Describe(engine::Description<SpecialOfferWindow>& d);
  void OnCreate() override;
  void OnUpdate() override;
  std::string_view WindowName() const override { return "SpecialOffer"; }

  void Show(const config::SpecialProductsRow& newProduct);
  void Buy();

 private:
  void Refresh() override;
  void ShowPrice();
  void ShowSet();
  void ShowCompanion();

  const config::SpecialProductsRow* product = nullptr;
  const shop::SpecialOffer* offer = nullptr;  // null if there is none

  engine::Ref<ProductFigure> figure;
  engine::Ref<engine::Panel> stage, sheet;
  engine::Ref<engine::Label> caption, title, kind, description;
  engine::Ref<TimerView> timer;
  engine::Ref<engine::Object> slots, power;  // for sets
  engine::Ref<engine::Label> powerValue;
  engine::Ref<engine::Element> bonuses;  // for companions
  engine::Ref<InfoRow> bonus;
  engine::Ref<engine::Object> sale, oldPrice;  // only during an offer
  engine::Ref<engine::Label> discount, priceBefore, price;
};

}  // namespace ui

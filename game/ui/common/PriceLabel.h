#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/config/Currency.h"

namespace ui {

// A price. Prices in real money have no icon. If the price isn't in gold, the button with the price has no key, so that
// nobody pays it by hammering on Enter.
class PriceLabel : public engine::Component {
 public:
  static void Describe(engine::Description<PriceLabel>& d);
  void Show(config::CurrencyEnum currency, int price);  // shortens prices in gold, but not in crystals
  void Show(config::CurrencyEnum currency, std::string_view price);
  void Show(std::string_view iconName, std::string_view price);

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> amount;
};

}  // namespace ui

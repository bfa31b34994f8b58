/*
 * Shows a price beside an icon, which is given by name or derived from a currency.
 */
#include "game/ui/framework/PriceLabel.h"

#include "engine/scene/Description.h"
#include "game/ui/framework/Icons.h"

namespace ui {

void PriceLabel::Describe(engine::Description<PriceLabel>& d) {
  d.Field("icon", &PriceLabel::icon);
  d.Field("amount", &PriceLabel::amount);
}

void PriceLabel::Show(config::CurrencyEnum currency, std::string_view price) {
  Show(IconOf(currency), price);
}

// Both overloads end here. An empty picture hides the icon's whole object, so the price stands
// alone.
void PriceLabel::Show(std::string_view picture, std::string_view price) {
  icon->Owner().SetActive(!picture.empty());
  icon->SetIcon(picture);
  amount->SetText(price);
}

}  // namespace ui

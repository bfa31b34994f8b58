/*
 * Shows a price through three overloads that all end in the last one, which takes an icon name and
 * a finished text.
 */
#include "game/ui/common/PriceLabel.h"

#include "engine/scene/Description.h"
#include "engine/ui/Hotkey.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Icons.h"

namespace ui {

void PriceLabel::Describe(engine::Description<PriceLabel>& d) {
  FIELDS(icon, amount);
}

void PriceLabel::Show(config::CurrencyEnum currency, int price) {
  const bool isExact = currency == config::CurrencyEnum::Hard;
  Show(currency, isExact ? std::to_string(price) : presentation::NumberFormatter::Format(price));
}

void PriceLabel::Show(config::CurrencyEnum currency, std::string_view price) {
  Show(IconOf(currency), price);
}

void PriceLabel::Show(std::string_view iconName, std::string_view price) {
  icon->Owner().SetActive(!iconName.empty());
  icon->SetIcon(iconName);
  amount->SetText(price);
  auto* hotkey = Owner().GetInAncestors<engine::Hotkey>();
  // The currency isn't known here, so the icon name decides: gold enables the key, while crystals
  // or no icon disable it.
  if (hotkey) hotkey->SetEnabled(iconName == IconOf(config::CurrencyEnum::Soft));
}

}  // namespace ui

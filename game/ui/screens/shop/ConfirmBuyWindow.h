#pragma once
#include <variant>

#include "game/model/account/MarketStock.h"
#include "game/shop/CurrencyPacks.h"
#include "game/ui/screens/items/GearCard.h"
#include "game/ui/windows/Window.h"

namespace ui {

class PriceLabel;

// Asks the player to confirm a purchase, with gear compared to what the hero wears. Closes if the market no longer
// sells the item.
class ConfirmBuyWindow : public Window {
 public:
  static void Describe(engine::Description<ConfirmBuyWindow>& d);

  using Offer = std::variant<model::MarketOffer, shop::CurrencyPack>;
  void Show(Offer newOffer);
  void Buy();

 private:
  void Refresh() override;
  void ShowOffer(const model::MarketOffer& shopItem);
  void ShowOffer(const shop::CurrencyPack& pack);
  void ShowDetails(const config::ICellContent& item, std::string_view name, std::string_view description);

  Offer offer;
  engine::Ref<GearCard> card;
  engine::Ref<engine::Object> numbers;  // only for gear
  engine::Ref<CellView> cell;
  engine::Ref<engine::Label> title, kind;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui

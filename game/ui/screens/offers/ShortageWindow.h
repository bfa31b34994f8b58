#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/Currency.h"
#include "game/shop/CurrencyPacks.h"
#include "game/ui/windows/Window.h"

namespace ui {

class PriceLabel;
class VideoButton;

// Shown when the player can't afford something. Offers the missing money: gold for crystals, crystals for real money,
// and both for a video.
//
// Meanwhile, `shop::Payments` keeps the payment that was too expensive. It makes the payment as soon as the player has
// enough. Then nothing is waiting any more, and this window closes.
class ShortageWindow : public Window {
 public:
  static void Describe(engine::Description<ShortageWindow>& d);
  std::string_view WindowName() const override { return "ShortageView"; }
  void OnClosed() override;
  void OnUpdate() override;

  void Show(config::CurrencyEnum currency, int newMissing);
  void Buy();
  void GoToShop();

 private:
  void Refresh() override;

  int missing = 0;
  shop::CurrencyPack pack;  // covers the missing amount

  engine::Ref<engine::Panel> content;
  engine::Ref<engine::Label> title, packText;
  engine::Ref<PriceLabel> price;
  engine::Ref<VideoButton> videoButton;
  engine::Ref<engine::Object> purse, shopButton;
};

}  // namespace ui

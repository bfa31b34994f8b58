#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/Currency.h"
#include "game/shop/CurrencyPacks.h"
#include "game/ui/windows/Window.h"

namespace ui {

class PriceLabel;
class VideoButton;

// Shown when the player can't afford something. Offers the money that is missing: gold for crystals, or crystals for
// play money. Often, they can also get it for a video.
//
// Meanwhile, the payment that was too expensive is waiting in `shop::Payments`, which makes it as soon as the player
// has enough. Then this window closes.
class ShortageWindow : public Window {
 public:
  static void Describe(engine::Description<ShortageWindow>& d);
  std::string_view WindowName() const override { return "ShortageView"; }

  void Show(config::CurrencyEnum currency, int newMissing);
  void Buy();
  void GoToShop();
  void OnUpdate() override;
  void OnClosed() override;

 private:
  void Refresh() override;
  void ShowVideo();

  int missing = 0;
  shop::CurrencyPack pack;  // the offer: at least what is missing

  engine::Ref<engine::Panel> content;
  engine::Ref<engine::Label> title, packText;
  engine::Ref<PriceLabel> price;
  engine::Ref<VideoButton> videoButton;
  engine::Ref<engine::Object> purse, shopButton;
};

}  // namespace ui

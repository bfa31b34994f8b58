/*
 * Fills a card with the reward of an advertisement and leaves the rest to the video button, which
 * gets the advertisement from Show and the presses from Watch.
 */
#include "game/ui/screens/shop/ShopAdCardView.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/config/ShopRecords.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/VideoButton.h"

namespace ui {

void ShopAdCardView::Describe(engine::Description<ShopAdCardView>& d) {
  FIELDS(quantity, watch);
  FUNCTIONS(Watch);
}

void ShopAdCardView::Show(shop::Advertisement& video) {
  quantity->SetText(std::to_string(video.row.Reward));
  watch->Show(video, engine::Translate("uilabel_shopview_button_watch"));
}

void ShopAdCardView::Watch() {
  watch->Watch();
}

}  // namespace ui

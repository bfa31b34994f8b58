#include "game/ui/screens/shop/ShopAdCardView.h"

#include "engine/scene/Description.h"
#include "game/shop/Advertisements.h"
#include "game/ui/controls/TimerView.h"

namespace ui {

void ShopAdCardView::Describe(engine::Description<ShopAdCardView>& d) {
  d.Field("quantity", &ShopAdCardView::quantity);
  d.Field("timer", &ShopAdCardView::timer);
  d.Field("watch", &ShopAdCardView::watch);
  d.Operation("Watch", &ShopAdCardView::Watch);
}

void ShopAdCardView::Show(shop::Advertisement& shown) {
  video = &shown;
  quantity->SetText(std::to_string(video->Map.Reward));
}

void ShopAdCardView::OnUpdate() {
  if (!video) return;
  timer->RefreshTimer(video->LeftTime());
  watch->SetInteractable(video->IsAvailable());
}

void ShopAdCardView::Watch() {
  video->Show();
}

}  // namespace ui

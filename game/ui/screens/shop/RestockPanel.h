#pragma once
#include "game/ui/controls/ReplacingButton.h"
#include "game/ui/windows/View.h"

namespace ui {

class PriceLabel;
class TimerView;
class VideoButton;

// The time until the market restocks, and the buttons to restock immediately for gold or a video.
class RestockPanel : public View {
 public:
  static void Describe(engine::Description<RestockPanel>& d);
  void OnUpdate() override;
  void RefreshForGold();

 private:
  void Refresh() override;

  ReplacingButton restock;
  engine::Ref<TimerView> nextGoods;
  engine::Ref<engine::Object> buttons;
  engine::Ref<VideoButton> video;
  engine::Ref<PriceLabel> price;
};

}  // namespace ui

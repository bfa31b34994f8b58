#pragma once
#include "engine/ui/Label.h"

namespace shop {
class Advertisement;
}

namespace ui {

class VideoButton;

// Gold or crystals for a video that is watched.
class ShopAdCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ShopAdCardView>& d);
  void Show(shop::Advertisement& shown);  // which lasts as long as the session
  void Watch();

 private:
  shop::Advertisement* video = nullptr;
  engine::Ref<engine::Label> quantity;
  engine::Ref<VideoButton> watch;
};

}  // namespace ui

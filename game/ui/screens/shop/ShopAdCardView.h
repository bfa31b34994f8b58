#pragma once
#include "engine/ui/Label.h"

namespace shop {
class Advertisement;
}

namespace ui {

class VideoButton;

// Offers gold or crystals for watching a video.
class ShopAdCardView : public engine::Component {
 public:
  static void Describe(engine::Description<ShopAdCardView>& d);
  void Show(shop::Advertisement& video);
  void Watch();

 private:
  engine::Ref<engine::Label> quantity;
  engine::Ref<VideoButton> watch;
};

}  // namespace ui

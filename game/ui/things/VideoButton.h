#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace shop {
class Advertisement;
}

namespace ui {

// Offers something for a video. While the video rests, it says for how long, and takes no press.
class VideoButton : public engine::Component {
 public:
  static void Describe(engine::Description<VideoButton>& d);
  void Show(const shop::Advertisement& newVideo, std::string newOffer, bool canBeHad = true);
  void OnUpdate() override;

 private:
  const shop::Advertisement* video = nullptr;
  std::string offer;
  bool isOn = true;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
};

}  // namespace ui

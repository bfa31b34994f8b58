#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace shop {
class Advertisement;
}

namespace ui {

std::string WhyNoVideo(const shop::Advertisement& place);  // that could be watched now

// Offers something for a video. While the video rests, it says for how long, and takes no press; nor where it would
// bring nothing.
class VideoButton : public engine::Component {
 public:
  static void Describe(engine::Description<VideoButton>& d);
  void Show(const shop::Advertisement& newVideo, std::string newOffer, std::string why = "");
  void OnUpdate() override;

 private:
  const shop::Advertisement* video = nullptr;
  std::string offer, whyNot;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
};

}  // namespace ui

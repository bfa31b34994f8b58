#pragma once
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace shop {
class Advertisement;
}

namespace ui {

std::string WhyNoVideo(const shop::Advertisement& video);  // the reason why it can't be watched now

// Offers something for watching a video. While the video is on cooldown, the button is disabled and shows the time
// left. `newDisabledReason`, if given, disables it for another reason.
class VideoButton : public engine::Component {
 public:
  static void Describe(engine::Description<VideoButton>& d);
  void Show(const shop::Advertisement& newVideo, std::string newOffer, std::string newDisabledReason = "");
  void OnUpdate() override;

 private:
  const shop::Advertisement* video = nullptr;
  std::string offer, disabledReason;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
};

}  // namespace ui

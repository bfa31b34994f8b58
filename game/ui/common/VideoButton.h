#pragma once
#include <functional>
#include <string>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace shop {
class Advertisement;
}

namespace ui {

std::string WhyNoVideo(const shop::Advertisement& video);  // the reason why it can't be watched now

struct VideoOptions {
  std::function<void()> onWatched = {};  // not needed if the video pays its reward itself
  std::string whyNot = {};               // disables the button for this reason, even if there is a video
  bool canBeMain = true;                 // false if the video pays too little, or if it would be wasted
};

// Offers something for watching a video. While there is no video, the button is disabled. If there will be one after a
// cooldown, it shows the time left.
//
// Often, there is another button beside it, which costs money for the same, or does without it. Templates name it in
// `alternative`. Only one of the two is highlighted as the main button:
// - This one is, as long as the player can press it. So nobody pays for what they could get for a video.
// - Otherwise, it is the alternative. Some can then also be pressed with Enter. That doesn't work while a video is
//   offered, so that nobody discards the offer by mistake.
class VideoButton : public engine::Component {
 public:
  static void Describe(engine::Description<VideoButton>& d);
  void Show(shop::Advertisement& newVideo, std::string newOffer, VideoOptions newOptions = {});
  void Watch();  // called when the button is pressed, unless its template names another function
  void OnUpdate() override;
  void OnDisable() override;

 private:
  std::string WhyDisabled() const;  // empty if the button can be pressed
  void ShowOffer();
  void Highlight(bool isMain);

  shop::Advertisement* video = nullptr;
  std::string offer;
  VideoOptions options;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Object> alternative;  // may be null
};

}  // namespace ui

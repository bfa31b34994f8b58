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
  std::string whyNot = {};               // if given, disables the button even if there is a video
  bool isEnough = true;                  // for what the player needs; otherwise, this can't be the main button
};

// Offers something for watching a video. While there is no video, the button is disabled. During a cooldown, it shows
// the time left.
//
// Often, there is another button beside it, which costs money for the same, or does without the offer. Templates name
// it in `alternative`. One of the two is the main button: this one whenever it can be used, so that nobody pays by
// mistake, and otherwise the other one. So as long as there is an offer, Enter neither accepts nor discards it.
class VideoButton : public engine::Component {
 public:
  static void Describe(engine::Description<VideoButton>& d);
  void Show(shop::Advertisement& newVideo, std::string newOffer, VideoOptions newOptions = {});
  void Watch();  // called when the button is pressed, unless its template names another function
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void ShowMain(bool isThis);

  shop::Advertisement* video = nullptr;
  std::string offer;
  VideoOptions options;
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Object> alternative;  // may be null
};

}  // namespace ui

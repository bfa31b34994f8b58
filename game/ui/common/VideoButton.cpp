#include "game/ui/common/VideoButton.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Advertisements.h"

namespace ui {

std::string WhyNoVideo(const shop::Advertisement& video) {
  using presentation::FormatTime;
  if (video.LeftTime() > engine::TimeSpan())
    return engine::Translate("ads_unavailable_cooldown_description",
                             FormatTime(video.LeftTime(), presentation::TimeFormat::HMS));
  return engine::Translate(video.ViewsLeft() > 0 ? "ads_unavailable_error_description" : "ads_roulette_spin_used_up");
}

void VideoButton::Describe(engine::Description<VideoButton>& d) {
  FIELDS(icon, text);
}

void VideoButton::Show(const shop::Advertisement& newVideo, std::string newOffer, std::string newDisabledReason) {
  video = &newVideo;
  offer = std::move(newOffer);
  disabledReason = std::move(newDisabledReason);
  OnUpdate();
}

void VideoButton::OnUpdate() {
  if (!video) return;
  auto& button = Owner().Need<engine::Button>();
  const engine::TimeSpan timeLeft = video->LeftTime();
  if (disabledReason.empty() && timeLeft > engine::TimeSpan()) {
    button.SetDisabledReason(WhyNoVideo(*video));
    icon->SetIcon("clock");
    text->SetText(FormatTime(timeLeft, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes));
  } else {
    button.SetDisabledReason(disabledReason);
    icon->SetIcon("gift");
    text->SetText(offer);
  }
}

}  // namespace ui

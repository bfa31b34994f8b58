/*
 * Shows either an offer or the remaining wait on a video button. Show stores the state, and
 * OnUpdate derives icon, text and refusal from it each time, so the countdown advances and the
 * offer returns by itself.
 */
#include "game/ui/things/VideoButton.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Advertisements.h"

namespace ui {

std::string WhyNoVideo(const shop::Advertisement& place) {
  using presentation::FormatTime;
  // A running wait is named first; only without one do the views left decide between an error and
  // a used-up message.
  if (place.LeftTime() > engine::TimeSpan())
    return engine::Translate("ads_unavailable_cooldown_description",
                             FormatTime(place.LeftTime(), presentation::TimeFormat::HMS));
  return engine::Translate(place.ViewsLeft() > 0 ? "ads_unavailable_error_description" : "ads_roulette_spin_used_up");
}

void VideoButton::Describe(engine::Description<VideoButton>& d) {
  FIELDS(icon, text);
}

void VideoButton::Show(const shop::Advertisement& newVideo, std::string newOffer, std::string why) {
  // Only the address is kept, so the advertisement has to outlive its use by this button.
  video = &newVideo;
  offer = std::move(newOffer);
  whyNot = std::move(why);
  OnUpdate();
}

void VideoButton::OnUpdate() {
  if (!video) return;
  const engine::TimeSpan rest = video->LeftTime();
  // A reason given by the caller outranks the wait: the button then keeps its offer and video
  // icon, and refuses with that reason.
  const bool isResting = whyNot.empty() && rest > engine::TimeSpan();
  auto& button = Owner().Need<engine::Button>();
  isResting ? button.Refuse(WhyNoVideo(*video)) : button.Refuse(whyNot);
  icon->SetIcon(isResting ? "clock" : "video");
  text->SetText(isResting ? FormatTime(rest, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes) : offer);
}

}  // namespace ui

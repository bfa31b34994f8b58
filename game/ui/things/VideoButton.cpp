#include "game/ui/things/VideoButton.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Advertisements.h"

namespace ui {

void VideoButton::Describe(engine::Description<VideoButton>& d) {
  FIELDS(icon, text);
}

void VideoButton::Show(const shop::Advertisement& newVideo, std::string newOffer, bool canBeHad) {
  video = &newVideo;
  offer = std::move(newOffer);
  isOn = canBeHad;
  OnUpdate();
}

void VideoButton::OnUpdate() {
  if (!video) return;
  const engine::TimeSpan rest = video->LeftTime();
  const bool isResting = isOn && rest > engine::TimeSpan();
  Owner().Need<engine::Button>().SetInteractable(isOn && !isResting);
  icon->SetIcon(isResting ? "clock" : "video");
  text->SetText(isResting ? FormatTime(rest, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes) : offer);
}

}  // namespace ui

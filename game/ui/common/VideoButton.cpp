/*
 * Keeps a button for watching a video up to date. Show stores the video, the offer and the
 * options; OnUpdate then works out each time whether the button is enabled, what it says, and
 * whether it or the alternative stands out. So a cooldown can run down on the button without
 * another call of Show. Show has to come before Watch, which plays the stored video.
 */
#include "game/ui/common/VideoButton.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/presentation/texts/TimeFormat.h"
#include "game/shop/Advertisements.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/windows/Window.h"

namespace ui {

std::string WhyNoVideo(const shop::Advertisement& video) {
  using presentation::FormatTime;
  // The cooldown is tested first, so its time is given even if no views are left.
  if (video.LeftTime() > engine::TimeSpan())
    return engine::Translate("ads_unavailable_cooldown_description",
                             FormatTime(video.LeftTime(), presentation::TimeFormat::HMS));
  return engine::Translate(video.ViewsLeft() > 0 ? "ads_unavailable_error_description" : "ads_roulette_spin_used_up");
}

void VideoButton::Describe(engine::Description<VideoButton>& d) {
  FIELDS(icon, text);
  OPTIONAL_FIELDS(alternative);
  FUNCTIONS(Watch);
}

void VideoButton::Show(shop::Advertisement& newVideo, std::string newOffer, VideoOptions newOptions) {
  video = &newVideo;
  offer = std::move(newOffer);
  options = std::move(newOptions);
  // Fills the button at once instead of at the next update.
  OnUpdate();
}

void VideoButton::OnUpdate() {
  const auto* window = Owner().GetInAncestors<Window>();
  if (window && !window->IsOpen()) return;  // its contents don't change while it closes
  if (!video) return;
  const std::string whyDisabled = WhyDisabled();
  Owner().Need<engine::Button>().SetDisabledReason(whyDisabled);
  ShowOffer();
  const bool isVisible = Running();  // `Show` may be called while it isn't
  Highlight(isVisible && whyDisabled.empty() && options.canBeMain);
}

std::string VideoButton::WhyDisabled() const {
  // The caller's reason takes precedence over that of the video. An empty result enables the
  // button.
  if (!options.whyNot.empty()) return options.whyNot;
  return video->IsAvailable() ? "" : WhyNoVideo(*video);
}

void VideoButton::ShowOffer() {
  // If there is another reason why the button is disabled, waiting for the video wouldn't help.
  const engine::TimeSpan timeLeft = options.whyNot.empty() ? video->LeftTime() : engine::TimeSpan();
  const bool isOnCooldown = timeLeft > engine::TimeSpan();
  icon->SetIcon(isOnCooldown ? "clock" : "gift");
  text->SetText(isOnCooldown ? FormatTime(timeLeft, presentation::TimeFormat::TwoNumbersNoSecondsIfMinutes) : offer);
}

void VideoButton::Highlight(bool isMain) {
  // With an alternative, exactly one of the two is the main button. Without one, the style stays
  // as it is.
  if (!alternative) return;
  SetMain(Owner(), isMain);
  SetMain(*alternative, !isMain);
}

void VideoButton::Watch() {
  video->Show(options.onWatched);
}

// While this button is hidden, the other one is alone.
void VideoButton::OnDisable() {
  // OnUpdate decides again once the button is back.
  Highlight(false);
}

}  // namespace ui

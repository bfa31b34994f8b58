/*
 * Shows a line of text with an icon through the Popup on the same object, and hides it when the
 * time is up. Each new text sets the place, the content and the full duration again, so it never
 * inherits the remaining time of the one before.
 */
#include "game/ui/windows/TextNotification.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"

namespace ui {

namespace {

struct Spot {
  float edge, distance;  // edge of the screen, and distance from there
};
// The edge is used as anchor and pivot alike. So the distance lies between that screen edge and
// the same edge of the content.
constexpr Spot inHeader{1, -24}, overSkills{0, 161};  // the tutorial's moth leaves room for the second

}  // namespace

void TextNotification::Describe(engine::Description<TextNotification>& d) {
  FIELDS(content, icon, text);
}

void TextNotification::NotifyWithText(std::string_view message, std::string_view iconName, bool isOverSkills) {
  constexpr float duration = 1.8f;
  timeLeft = duration;
  const Spot& spot = isOverSkills ? overSkills : inHeader;
  content->SetAnchors({0.5f, spot.edge});
  content->SetPivot({0.5f, spot.edge});
  content->SetPosition({0, spot.distance});
  icon->SetIcon(iconName);
  text->SetText(message);
  Owner().Need<engine::Popup>().Show();
}

void TextNotification::Hide() {
  Owner().Need<engine::Popup>().Hide();
}

void TextNotification::OnUpdate() {
  timeLeft -= engine::Time::RealDelta();
  if (timeLeft < 0) Hide();
}

}  // namespace ui

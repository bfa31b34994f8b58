#include "game/ui/windows/Toast.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"

namespace ui {

namespace {

struct Spot {
  float edge, distance;  // edge of the screen, and distance from there
};
constexpr Spot inHeader{1, -24}, overSkills{0, 161};  // the tutorial's moth leaves room for the second

}  // namespace

void Toast::Describe(engine::Description<Toast>& d) {
  FIELDS(content, icon, text);
}

void Toast::Show(std::string_view message, std::string_view iconName, bool isOverSkills) {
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

void Toast::Hide() {
  Owner().Need<engine::Popup>().Hide();
}

void Toast::OnUpdate() {
  timeLeft -= engine::Time::RealDelta();
  if (timeLeft < 0) Hide();
}

}  // namespace ui

#include "game/ui/windows/TextNotification.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Popup.h"

namespace ui {

namespace {

struct Spot {
  float edge, way;  // edge of the screen, and distance from there
  int order;
};
// Above the skills it is drawn in front of the tutorial's moth, which may speak next to it.
constexpr Spot inHeader{1, -24, 80}, overSkills{0, 161, 86};

}  // namespace

void TextNotification::Describe(engine::Description<TextNotification>& d) {
  FIELDS(content, icon, text);
}

void TextNotification::NotifyWithText(std::string_view words, std::string_view sign, bool isOverSkills) {
  constexpr float seconds = 1.8f;
  left = seconds;
  const Spot& spot = isOverSkills ? overSkills : inHeader;
  content->SetAnchors({0.5f, spot.edge});
  content->SetPivot({0.5f, spot.edge});
  content->SetPlace({0, spot.way});
  Owner().Need<engine::Canvas>().SetOrder(spot.order);
  icon->SetIcon(sign);
  text->SetText(words);
  Owner().Need<engine::Popup>().Show();
}

void TextNotification::Hide() {
  Owner().Need<engine::Popup>().Hide();
}

void TextNotification::OnUpdate() {
  left -= engine::Time::RealDelta();
  if (left < 0) Hide();
}

}  // namespace ui

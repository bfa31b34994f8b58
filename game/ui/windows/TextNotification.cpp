#include "game/ui/windows/TextNotification.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"

namespace ui {

void TextNotification::Describe(engine::Description<TextNotification>& d) {
  FIELDS(icon, text);
}

void TextNotification::NotifyWithText(std::string_view words, std::string_view sign) {
  constexpr float seconds = 1.8f;
  left = seconds;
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

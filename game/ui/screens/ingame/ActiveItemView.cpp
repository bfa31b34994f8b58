#include "game/ui/screens/ingame/ActiveItemView.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"

namespace ui {

void ActiveItemView::Describe(engine::Description<ActiveItemView>& d) {
  OPERATIONS(Press);
}

void ActiveItemView::OnCreate() {
  button = Owner().Need<CooldownButton>();
}

float ActiveItemView::TimeLeft() const {
  const auto* hero = app::FindInSession<creatures::Player>();
  return hero ? static_cast<float>(hero->LastTimeActiveItemUsed + cooldown - engine::Time::Now()) : cooldown;
}

bool ActiveItemView::CanPress() const {
  return TimeLeft() < 0 && app::Session<creatures::Player>().IsAlive();
}

void ActiveItemView::Press() {
  if (CanPress()) app::Session<creatures::Player>().UseActiveItem("heal");
}

void ActiveItemView::OnLateUpdate() {
  button->Show(TimeLeft(), cooldown, CanPress());
}

}  // namespace ui

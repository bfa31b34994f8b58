#include "game/ui/screens/ingame/ActiveItemView.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"

namespace ui {

void ActiveItemView::Describe(engine::Description<ActiveItemView>& d) {
  OPERATIONS(Press);
}

void ActiveItemView::OnCreate() {
  button = Owner().Need<CooldownButton>();
}

float ActiveItemView::TimeLeft() const {
  const creatures::Player* hero = app::App::Game().Player();
  return hero ? static_cast<float>(hero->LastTimeActiveItemUsed + cooldown - engine::Time::Now()) : cooldown;
}

bool ActiveItemView::CanPress() const {
  return TimeLeft() < 0 && app::App::Game().Player()->IsAlive();
}

void ActiveItemView::Press() {
  if (CanPress()) app::App::Game().Player()->UseActiveItem("heal");
}

void ActiveItemView::OnLateUpdate() {
  button->Show(TimeLeft(), cooldown, CanPress());
}

}  // namespace ui

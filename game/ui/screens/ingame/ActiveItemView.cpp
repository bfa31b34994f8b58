#include "game/ui/screens/ingame/ActiveItemView.h"

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"

namespace ui {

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

}  // namespace ui

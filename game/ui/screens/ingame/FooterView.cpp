#include "game/ui/screens/ingame/FooterView.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/things/Hero.h"

namespace ui {

using presentation::NumberFormatter::Format;

void FooterView::Describe(engine::Description<FooterView>& d) {
  FIELDS(healthBar, healthText, experienceBar);
}

void FooterView::OnLateUpdate() {
  experienceBar->SetAmount(LevelProgress());
  const creatures::Player* hero = app::App::Game().Player();
  if (!hero) return;
  const float left = hero->Parameters().CurrentLife(), all = hero->Parameters().MaximumLife();
  healthBar->SetAmount(all > 0 ? left / all : 0);
  const int most = static_cast<int>(all);  // as his equipment says it
  const std::pair life{std::min(static_cast<int>(std::ceil(left)), most), most};
  if (std::exchange(shown, life) == life) return;
  healthText->SetText(fmt::format("{} / {}", Format(life.first), Format(life.second)));
}

}  // namespace ui

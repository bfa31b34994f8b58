#include "game/ui/screens/ingame/FooterView.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

void FooterView::Describe(engine::Description<FooterView>& d) {
  d.Field("healthBar", &FooterView::healthBar);
  d.Field("healthText", &FooterView::healthText);
  d.Field("experienceBar", &FooterView::experienceBar);
}

void FooterView::OnLateUpdate() {
  const auto experience = static_cast<float>(app::App::Data().Hero().Experience.Value());
  experienceBar->SetAmount(app::App::Service<config::StuffStorage>().Characters.GetPlayerLevelProgress(experience));

  const creatures::Player* hero = app::App::Game().Player();
  if (!hero) return;
  const float left = hero->Parameters().CurrentLife(), all = hero->Parameters().MaximumLife();
  healthBar->SetAmount(all > 0 ? left / all : 0);
  const std::pair life{static_cast<int>(std::ceil(left)), static_cast<int>(std::ceil(all))};
  if (std::exchange(shown, life) == life) return;
  const auto format = [](int number) { return presentation::NumberFormatter::Format(static_cast<float>(number)); };
  healthText->SetText(fmt::format("{} / {}", format(life.first), format(life.second)));
}

}  // namespace ui

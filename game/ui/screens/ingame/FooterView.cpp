/*
 * Keeps the hero's life and experience up to date at the foot of the screen. OnLateUpdate moves
 * the bars each frame but formats a text only when the numbers behind it differ from those last
 * shown. A change of language clears these remembered numbers, so both texts are written again.
 */
#include "game/ui/screens/ingame/FooterView.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Creature.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Stuff.h"

namespace ui {

using presentation::NumberFormatter::Format;

namespace {

// The experience gained on the current level, and how much the next level takes. On the highest level, only the former.
std::string LearntOnLevel() {
  const auto& levels = Stuff().LevelingExperience;
  const int level = Hero().Level();
  const float begin = levels.At(level);
  // With a level that begins at 100, the next at 250 and 130 experience, the text is "30 / 150".
  const std::string learnt = Format(static_cast<float>(Hero().Experience) - begin);
  return levels.Contains(level + 1) ? fmt::format("{} / {}", learnt, Format(levels.At(level + 1) - begin)) : learnt;
}

}  // namespace

void FooterView::Describe(engine::Description<FooterView>& d) {
  FIELDS(healthBar, healthText, experienceBar, experienceText);
}

void FooterView::OnCreate() {
  Listen(engine::OnLanguageChanged(), [this] {
    shownExperience = -1;
    shown = {-1, -1};
  });
}

void FooterView::OnLateUpdate() {
  experienceBar->SetAmount(LevelProgress());
  // Experience comes from the account's hero, so it is handled before the check for a hero in the
  // dungeon.
  const int experience = Hero().Experience;
  if (std::exchange(shownExperience, experience) != experience) experienceText->SetText(LearntOnLevel());
  const creatures::Player* hero = app::App::Game().Player();
  if (!hero) return;
  const float left = hero->Parameters().CurrentLife(), all = hero->Parameters().MaximumLife();
  healthBar->SetAmount(all > 0 ? left / all : 0);
  const int most = static_cast<int>(all);  // rounded down, as on the equipment screen
  // Rounded up so that 0.3 life doesn't read 0, then capped: 100.6 of 100.6 would otherwise read
  // "101 / 100".
  const std::pair life{std::min(static_cast<int>(std::ceil(left)), most), most};
  if (std::exchange(shown, life) == life) return;
  healthText->SetText(fmt::format("{} / {}", Format(life.first), Format(life.second)));
}

}  // namespace ui

/*
 * Polls the hero in every late update and moves both bars each time, but writes a text only when
 * its numbers have changed. The numbers last written are kept in `shown` and `shownExperience`,
 * where -1 stands for nothing written yet. Experience comes from the saved hero, health from the
 * stats in the session.
 */
#include "game/ui/screens/hud/HeroBars.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"

namespace ui {

using presentation::NumberFormatter::Format;

namespace {

// The experience gained on the current level, and how much the next level takes. Empty on the highest level.
std::string ExperienceOnLevel() {
  if (!CanLevelUp()) return {};
  const auto& levels = Tables().levelingExperience;
  const int level = Hero().Level();
  // The table holds totals, so the start of the level is taken off both numbers. If the level
  // starts at 100 and the next at 250, a hero with 180 reads "80 / 150".
  const float levelStart = levels.At(level);
  return fmt::format("{} / {}", Format(static_cast<float>(Hero().Experience()) - levelStart),
                     Format(levels.At(level + 1) - levelStart));
}

}  // namespace

void HeroBars::Describe(engine::Description<HeroBars>& d) {
  FIELDS(healthBar, healthText, experienceBar, experienceText);
}

void HeroBars::OnCreate() {
  Listen(engine::OnLanguageChanged(), [this] {
    // No real value equals -1, so the next late update writes both texts again in the new
    // language.
    shownExperience = -1;
    shown = {-1, -1};
  });
}

void HeroBars::OnLateUpdate() {
  experienceBar->SetAmount(LevelProgress());
  const int experience = Hero().Experience();
  if (std::exchange(shownExperience, experience) != experience) experienceText->SetText(ExperienceOnLevel());
  const auto* hero = app::FindInSession<combat::HeroStats>();
  // Without a hero in the session, the health bar keeps its last state. The experience above is
  // already up to date.
  if (!hero) return;
  const float life = hero->CurrentLife(), maxLife = hero->MaximumLife();
  healthBar->SetAmount(maxLife > 0 ? life / maxLife : 0);
  const int shownMaxLife = static_cast<int>(maxLife);  // rounded down, as on the equipment screen
  // Life is rounded up, so that 0.3 doesn't read as 0. The cap keeps 100.5 of 100.5 from showing
  // as "101 / 100".
  const std::pair newShown{std::min(static_cast<int>(std::ceil(life)), shownMaxLife), shownMaxLife};
  if (std::exchange(shown, newShown) == newShown) return;
  healthText->SetText(fmt::format("{} / {}", Format(newShown.first), Format(newShown.second)));
}

}  // namespace ui

/*
 * Looks up the hero in the saved game on each call, and compares their progress with the config
 * tables.
 */
#include "game/ui/common/Hero.h"

#include "game/app/App.h"
#include "game/config/HeroLookups.h"
#include "game/model/account/SavedGame.h"
#include "game/ui/common/Tables.h"

namespace ui {

model::Hero& Hero() {
  return app::App::SavedGame().Hero();
}

bool CanLevelUp() {
  // If the highest level is 50, this is true at 49 and false at 50.
  return Hero().Level() < Tables().levels.highest;
}

float LevelProgress() {
  const auto experience = static_cast<float>(Hero().Experience());
  return config::HeroLookups(Tables()).GetPlayerLevelProgress(experience);
}

}  // namespace ui

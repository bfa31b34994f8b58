/*
 * Looks up the hero in the account data on each call, and derives the level progress from his
 * total experience and the config tables.
 */
#include "game/ui/things/Hero.h"

#include "game/app/App.h"
#include "game/config/CharactersStuff.h"
#include "game/model/account/Data.h"
#include "game/ui/things/Stuff.h"

namespace ui {

model::Character& Hero() {
  return app::App::Data().Hero();
}

float LevelProgress() {
  const auto learnt = static_cast<float>(Hero().Experience.Value());
  return config::CharactersStuff(Stuff()).GetPlayerLevelProgress(learnt);
}

}  // namespace ui

#include "game/ui/common/Hero.h"

#include "game/app/App.h"
#include "game/config/CharactersStuff.h"
#include "game/model/account/Data.h"
#include "game/ui/common/Stuff.h"

namespace ui {

model::Character& Hero() {
  return app::App::Data().Hero();
}

float LevelProgress() {
  const auto experience = static_cast<float>(Hero().Experience.Value());
  return config::CharactersStuff(Stuff()).GetPlayerLevelProgress(experience);
}

}  // namespace ui

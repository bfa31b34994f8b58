/*
 * Gives UI code direct, writable access to the account's hero.
 */
#include "game/ui/framework/Hero.h"

#include "game/app/App.h"
#include "game/model/account/Data.h"

model::Character& ui::Hero() {
  return app::App::Data().Hero();
}

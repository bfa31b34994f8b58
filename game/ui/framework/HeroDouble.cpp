/*
 * Keeps a figure dressed like the account's hero: Refresh reads class and worn equipment afresh,
 * and following EquipChangeAction makes it run after equipment changes.
 */
#include "game/ui/framework/HeroDouble.h"

#include "game/app/App.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/model/account/Data.h"

namespace ui {

void HeroDouble::OnCreate() {
  Follow(app::App::Data().Hero().Equipment.EquipChangeAction);
}

void HeroDouble::Refresh() {
  const model::Character& hero = app::App::Data().Hero();
  Owner().Need<creatures::HeroFigure>().Dress(hero.Class, creatures::Wardrobe::WornOf(hero.Equipment));
}

}  // namespace ui

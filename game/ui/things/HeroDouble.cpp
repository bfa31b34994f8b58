/*
 * Subscribes to the hero's equipment changes on creation, and dresses the figure anew from his
 * class and whatever he wears at that moment.
 */
#include "game/ui/things/HeroDouble.h"

#include "engine/scene/Object.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/ui/things/Hero.h"

namespace ui {

void HeroDouble::OnCreate() {
  Follow(Hero().Equipment.EquipChangeAction);
}

void HeroDouble::Refresh() {
  const model::Character& hero = Hero();
  Owner().Need<creatures::HeroFigure>().Dress(hero.Class, creatures::Wardrobe::WornOf(hero.Equipment));
}

}  // namespace ui

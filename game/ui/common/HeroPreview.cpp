/*
 * Dresses the figure on this object in the current hero's class and worn gear at each refresh.
 */
#include "game/ui/common/HeroPreview.h"

#include "engine/scene/Object.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/ui/common/Hero.h"

namespace ui {

void HeroPreview::Refresh() {
  const model::Hero& hero = Hero();
  Owner().Need<creatures::HeroFigure>().Dress(hero.playerClass, creatures::Wardrobe::WornOf(hero.equipment));
}

}  // namespace ui

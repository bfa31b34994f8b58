#pragma once
#include "engine/scene/Component.h"
#include "game/creatures/hero/Wardrobe.h"

namespace creatures {

// A hero for display only: in the hall, on the stage or next to their gear. The player doesn't have to own this hero.
// The template is Prefabs/Players/Figure.
class HeroFigure : public engine::Component {
 public:
  void Dress(config::PlayerClass hero, const Wardrobe::Worn& worn = {});
};

}  // namespace creatures

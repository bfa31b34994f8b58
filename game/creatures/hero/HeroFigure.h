#pragma once
#include "engine/scene/Component.h"
#include "game/creatures/hero/Wardrobe.h"

namespace creatures {

// A hero who is only looked at: in the hall, on the stage, beside his gear. Nobody has to own him. Its template is
// Prefabs/Players/Figure.
class HeroFigure : public engine::Component {
 public:
  void Dress(config::PlayerClass hero, const Wardrobe::Worn& worn = {});
};

}  // namespace creatures

#include "game/creatures/hero/HeroFigure.h"

#include "engine/animation/Animator.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/render/seen/ModelView.h"
#include "engine/scene/Object.h"

namespace creatures {

// A new class also brings its own animations.
void HeroFigure::Dress(config::PlayerClass hero, const Wardrobe::Worn& worn) {
  auto& animator = Owner().Need<engine::Animator>();
  const std::vector<std::string> own{engine::Lowered(engine::NameOf(hero))};
  if (animator.clips != own) {
    animator.clips = own;
    if (animator.Running()) animator.Play("stand", 0);
  }
  PutOn(Owner().Need<engine::ModelView>(), hero, worn);
}

}  // namespace creatures

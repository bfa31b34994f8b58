/*
 * Switches the animator to the clips of the hero's class, then dresses the model in the worn gear.
 */
#include "game/creatures/hero/HeroFigure.h"

#include "engine/animation/Animator.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"

namespace creatures {

// Each class has its own animation clips.
void HeroFigure::Dress(config::PlayerClass hero, const Wardrobe::Worn& worn) {
  auto& animator = Owner().Need<engine::Animator>();
  const std::vector<std::string> clips{engine::Lowered(engine::NameOf(hero))};
  // If only the gear changes, the clips stay equal and the current animation plays on; another
  // class restarts it at "stand".
  if (animator.clips != clips) {
    animator.clips = clips;
    if (animator.Running()) animator.Play("stand", 0);
  }
  DressHero(Owner().Need<engine::ModelView>(), hero, worn);
}

}  // namespace creatures

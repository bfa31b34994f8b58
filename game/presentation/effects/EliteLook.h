#pragma once
#include "engine/core/Colour.h"

namespace engine {
class Object;
}

// Elite monsters are tinted and have a ring on the ground, which distinguishes them from ordinary monsters.
namespace presentation {

class ParticlesManager;

// The tint of an elite monster. All monsters in a pack share one.
struct EliteMaterial {
  engine::Colour tint;  // alpha is how much it replaces the monster's own colours
  float glow, rim;      // as in engine::Look
};
const EliteMaterial& RandomEliteMaterial();

void ShowAsElite(engine::Object& monster, const EliteMaterial& material, float ringScale, ParticlesManager& particles);
void ShowAsOrdinary(engine::Object& monster, ParticlesManager& particles);  // does nothing if it isn't an elite

}  // namespace presentation

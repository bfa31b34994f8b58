/*
 * Gives a monster the look of an elite, or takes it away again. The look has two parts: material
 * values written to the monster's models, and a looping ring effect that is started and stopped
 * through the `ParticlesManager` under one id.
 */
#include "game/presentation/effects/EliteLook.h"

#include <limits>

#include "engine/core/Random.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace presentation {

namespace {

constexpr const char* ring = "effect/state/elite";

// Gold, violet and crimson, weak enough for the colour of the monster's role to show through.
constexpr EliteMaterial materials[] = {
    {.tint = {1, 0.71f, 0.2f, 0.22f}, .glow = 0.3f, .rim = 2.6f},
    {.tint = {0.6f, 0.36f, 1, 0.25f}, .glow = 0.3f, .rim = 2.6f},
    {.tint = {0.89f, 0.16f, 0.2f, 0.25f}, .glow = 0.3f, .rim = 2.6f},
};

void ApplyMaterial(const engine::Object& monster, const EliteMaterial& material) {
  // Covers the models of child objects too, so that the whole monster has the same tint.
  for (engine::ModelView* model : monster.AllInSubtree<engine::ModelView>()) {
    model->tint = material.tint;
    model->glow = material.glow;
    model->rim = material.rim;
  }
}

}  // namespace

const EliteMaterial& RandomEliteMaterial() {
  return materials[engine::Random::Cosmetic().Next(std::ssize(materials))];
}

void ShowAsElite(engine::Object& monster, const EliteMaterial& material, float ringScale, ParticlesManager& particles) {
  ApplyMaterial(monster, material);
  constexpr float untilStopped = std::numeric_limits<float>::infinity();
  // A repeated call replaces the material but doesn't start a second ring; the one already there
  // keeps its scale. The infinite duration means that it lasts until `ShowAsOrdinary` stops it.
  if (!particles.HasEffect(monster, ring)) particles.PlayOn(monster, ring, untilStopped, ringScale);
}

void ShowAsOrdinary(engine::Object& monster, ParticlesManager& particles) {
  // Writes fixed values, as the earlier ones aren't stored anywhere. The ordinary rim is 1, not 0.
  ApplyMaterial(monster, {.tint = engine::colours::clear, .glow = 0, .rim = 1});
  particles.StopEffectOn(monster, ring);
}

}  // namespace presentation

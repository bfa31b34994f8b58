/*
 * Renders the world in passes and puts the interface on top of the result. Each quality gets its
 * own World with shaders built for it, which WorldIn makes on first use and then keeps. A world
 * fills its uniform block first, because the passes after it take camera and light from there;
 * then come shadows, models, fog, effects and fading models, and finally post-processing. Painters
 * skip all this and draw straight into the output.
 */
#include "engine/render/drawing/Renderer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <deque>

#include "engine/render/drawing/CanvasDrawer.h"
#include "engine/render/drawing/EffectDrawer.h"
#include "engine/render/drawing/ModelDrawer.h"
#include "engine/render/drawing/PostProcessor.h"

namespace engine {

// Draws worlds in one quality.
struct Renderer::World {
  explicit World(const RenderQuality& quality)
      : quality(quality), models(quality), effects(quality), postProcessor(quality) {}
  void Draw(const DrawList& list, RenderTarget::Surfaces& surfaces);

  const RenderQuality quality;
  SceneBlock scene;
  ModelDrawer models;
  EffectDrawer effects;
  PostProcessor postProcessor;
};

struct Renderer::Parts {
  // A deque doesn't move its elements when it grows at the end, so references from WorldIn stay
  // valid and World needs no move constructor.
  std::deque<World> worlds;  // one for each quality that was needed so far
  CanvasDrawer canvas;
};

Renderer::Renderer() : parts(std::make_unique<Parts>()) {}
// Defined here because unique_ptr can only delete Parts where the type is complete.
Renderer::~Renderer() = default;

void Renderer::Draw(const DrawList& list, RenderTarget& target) {
  GpuHandle::FreeDropped();
  WorldIn(target.surfaces->quality).Draw(list, *target.surfaces);
}

// Repeats only the last step, so the surfaces must still hold the result of an earlier Draw.
// Without HDR, bloom and vignette are already blended into the world, which is just copied.
void Renderer::DrawAgain(const DrawList& list, RenderTarget& target) {
  World& world = WorldIn(target.surfaces->quality);
  world.scene.Fill(list, world.quality);  // it may describe the world of another target by now
  world.postProcessor.Show(*target.surfaces);
}

Renderer::World& Renderer::WorldIn(const RenderQuality& quality) {
  const auto world = std::ranges::find(parts->worlds, quality, &World::quality);
  return world != parts->worlds.end() ? *world : parts->worlds.emplace_back(quality);
}

void Renderer::World::Draw(const DrawList& list, RenderTarget::Surfaces& surfaces) {
  scene.Fill(list, quality);
  models.Prepare(list, scene);
  models.DrawShadows();

  surfaces.BindWorld();
  // The depth mask also applies to glClear: if it were off, the old depths would remain.
  glDepthMask(GL_TRUE);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  models.Draw();
  // Without fog, pixels that nothing covers keep the alpha of 0 from the clear.
  if (!list.transparentBackground) models.DrawFog();
  effects.Draw(list, scene);
  models.DrawFading();

  surfaces.Resolve();
  postProcessor.Apply(surfaces, list.light.bloom);
}

void Renderer::Draw(const Painter& painter, RenderTarget& target) {
  GpuHandle::FreeDropped();
  target.surfaces->Bind();
  parts->canvas.Draw(painter);
}

void Renderer::Clear(RenderTarget& target, Colour colour) {
  target.surfaces->Bind();
  glClearColor(colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

Renderer::Cost Renderer::TotalCost() const {
  Cost cost{.calls = parts->canvas.calls};
  for (const World& world : parts->worlds) {
    cost.calls += world.models.calls + world.effects.calls + world.postProcessor.calls;
    cost.triangles += world.models.triangles;
  }
  return cost;
}

void Renderer::ResetCost() {
  parts->canvas.calls = 0;
  for (World& world : parts->worlds) {
    world.models.calls = world.effects.calls = world.postProcessor.calls = 0;
    world.models.triangles = 0;
  }
}

}  // namespace engine

#include "engine/render/drawing/Renderer.h"

#include <epoxy/gl.h>

#include "engine/render/drawing/CanvasDrawer.h"
#include "engine/render/drawing/EffectDrawer.h"
#include "engine/render/drawing/Finisher.h"
#include "engine/render/drawing/ModelDrawer.h"

namespace engine {

struct Renderer::Parts {
  struct World {
    SceneBlock scene;
    ModelDrawer models;
    EffectDrawer effects;
    Finisher finisher;
  };
  // Made for the first picture of the world: the game's first screen need not wait for it.
  std::unique_ptr<World> world;
  CanvasDrawer canvas;
};

Renderer::Renderer() : parts(std::make_unique<Parts>()) {}
Renderer::~Renderer() = default;

void Renderer::Draw(const DrawList& list, Target& target) {
  GpuHandle::FreeDropped();
  if (!parts->world) parts->world = std::make_unique<Parts::World>();
  auto& [scene, models, effects, finisher] = *parts->world;
  scene.Fill(list);
  models.Prepare(list, scene);
  models.DrawShadows();

  target.surfaces->DrawWorldInto();
  const Colour fog = list.light.fog.Linear();
  glDepthMask(GL_TRUE);
  if (list.openBackground)
    glClearColor(0, 0, 0, 0);
  else
    glClearColor(fog.r, fog.g, fog.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  models.Draw();
  effects.Draw(list, scene);

  target.surfaces->Smooth();
  finisher.Finish(*target.surfaces, list.light);
}

void Renderer::Draw(const Painter& painter, Target& target) {
  GpuHandle::FreeDropped();
  target.surfaces->DrawInto();
  parts->canvas.Draw(painter);
}

void Renderer::Clear(Target& target, Colour colour) {
  target.surfaces->DrawInto();
  glClearColor(colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Show(const Target& target, int width, int height) {
  target.surfaces->DrawInto();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, target.Width(), target.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

Renderer::Cost Renderer::Spent() const {
  Cost cost{.calls = parts->canvas.calls};
  if (const Parts::World* world = parts->world.get()) {
    cost.calls += world->models.calls + world->effects.calls + world->finisher.calls;
    cost.triangles = world->models.triangles;
  }
  return cost;
}

void Renderer::ResetCost() {
  parts->canvas.calls = 0;
  if (Parts::World* world = parts->world.get()) {
    world->models.calls = world->effects.calls = world->finisher.calls = 0;
    world->models.triangles = 0;
  }
}

}  // namespace engine

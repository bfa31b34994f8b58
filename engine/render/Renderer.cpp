/*
 * Draws a world or a canvas into a target and copies a target to the window. A world goes through
 * its steps in a fixed order: scene data, shadows, models, effects, then the finish on the
 * target's surfaces. The drawers live in Parts and count their own calls, which Spent adds up
 * until ResetCost.
 */
#include "engine/render/Renderer.h"

#include <epoxy/gl.h>

#include "engine/render/CanvasDrawer.h"
#include "engine/render/EffectDrawer.h"
#include "engine/render/Finisher.h"
#include "engine/render/ModelDrawer.h"

namespace engine {

struct Renderer::Parts {
  SceneBlock scene;
  ModelDrawer models;
  EffectDrawer effects;
  Finisher finisher;
  CanvasDrawer canvas;
};

Renderer::Renderer() : parts(std::make_unique<Parts>()) {}
// Defined here because unique_ptr can only delete Parts where the type is complete.
Renderer::~Renderer() = default;

void Renderer::Draw(const DrawList& list, Target& target) {
  GpuHandle::FreeDropped();
  parts->scene.Fill(list);
  parts->models.Prepare(list, parts->scene);
  parts->models.DrawShadows();

  target.surfaces->DrawWorldInto();
  const Colour fog = list.light.fog.Linear();
  // glClear leaves the depth buffer as it is while depth writes are off, so they are switched on
  // first.
  glDepthMask(GL_TRUE);
  glClearColor(fog.r, fog.g, fog.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  parts->models.Draw();
  parts->effects.Draw(list);

  target.surfaces->Smooth();
  parts->finisher.Finish(*target.surfaces, list.light);
}

void Renderer::Draw(const Painter& painter, Target& target) {
  GpuHandle::FreeDropped();
  target.surfaces->DrawInto();
  parts->canvas.Draw(painter);
}

void Renderer::Clear(Target& target, Colour colour) {
  target.surfaces->DrawInto();
  // Premultiplied, like the colours that Painter stores.
  glClearColor(colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Show(const Target& target, int width, int height) {
  target.surfaces->DrawInto();
  // Rebinds only the drawing side to the window; the blit reads from the framebuffer that is still
  // bound for reading.
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, target.Width(), target.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

Renderer::Cost Renderer::Spent() const {
  return {parts->models.calls + parts->effects.calls + parts->finisher.calls + parts->canvas.calls,
          parts->models.triangles};
}

void Renderer::ResetCost() {
  parts->models.calls = parts->effects.calls = parts->finisher.calls = parts->canvas.calls = 0;
  parts->models.triangles = 0;
}

}  // namespace engine

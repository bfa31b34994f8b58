#include "engine/render/drawing/Renderer.h"

#include <epoxy/gl.h>

#include "engine/render/drawing/CanvasDrawer.h"
#include "engine/render/drawing/EffectDrawer.h"
#include "engine/render/drawing/ModelDrawer.h"
#include "engine/render/drawing/PostProcessor.h"

namespace engine {

struct Renderer::Parts {
  SceneBlock scene;
  ModelDrawer models;
  EffectDrawer effects;
  PostProcessor postProcessor;
  CanvasDrawer canvas;
};

Renderer::Renderer() : parts(std::make_unique<Parts>()) {}
Renderer::~Renderer() = default;

void Renderer::Draw(const DrawList& list, RenderTarget& target) {
  GpuHandle::FreeDropped();
  auto& [scene, models, effects, postProcessor, canvas] = *parts;
  scene.Fill(list);
  models.Prepare(list, scene);
  models.DrawShadows();

  target.surfaces->BindWorld();
  const Colour fog = list.light.fog.Linear();
  glDepthMask(GL_TRUE);
  if (list.transparentBackground) {
    glClearColor(0, 0, 0, 0);
  } else {
    glClearColor(fog.r, fog.g, fog.b, 1);
  }
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  models.Draw();
  effects.Draw(list, scene);

  target.surfaces->Resolve();
  postProcessor.Apply(*target.surfaces, list.light);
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

void Renderer::CopyToWindow(const RenderTarget& target, int width, int height) {
  target.surfaces->Bind();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);  // while being resized, the window may already be larger than the copy
  glBlitFramebuffer(0, 0, target.Width(), target.Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

Renderer::Cost Renderer::TotalCost() const {
  const auto& [scene, models, effects, postProcessor, canvas] = *parts;
  return {models.calls + effects.calls + postProcessor.calls + canvas.calls, models.triangles};
}

void Renderer::ResetCost() {
  auto& [scene, models, effects, postProcessor, canvas] = *parts;
  models.calls = effects.calls = postProcessor.calls = canvas.calls = 0;
  models.triangles = 0;
}

}  // namespace engine

#pragma once
#include "engine/render/device/Shader.h"
#include "engine/render/device/Surfaces.h"
#include "engine/render/drawing/SceneLight.h"

namespace engine {

// Post-processing: turns the rendered light of the world into the final image, with bloom, exposure, colour grading and
// vignette.
//
// Bloom is the glow around everything bright. To make it, the bright parts of the world are copied to a series of
// surfaces, each half the size of the one before, and blurred there. The smaller the surface, the wider its glow.
class PostProcessor {
 public:
  PostProcessor();
  void Apply(RenderTarget::Surfaces& surfaces, const SceneLight& light);
  void Finish(RenderTarget::Surfaces& surfaces, const SceneLight& light);  // the same, with the bloom of the last time

  int calls = 0;  // draw calls; the renderer resets it

 private:
  void Prepare() const;
  void MakeBloom(RenderTarget::Surfaces& surfaces);
  void Copy(const Surface& source, const Surface& target, float threshold = 0);
  void Blur(const Surface& surface, const Surface& temporary);
  void Draw(const Surface& source, const Surface& target);  // with the current shader

  Shader copyShader, blurShader, finishShader;
  int threshold, blurStep, exposure, vignette, bloomStrength;  // uniform locations
  GpuHandle noVertices{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

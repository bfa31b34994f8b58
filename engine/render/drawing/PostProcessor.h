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
  void Show(RenderTarget::Surfaces& surfaces, const SceneLight& light);  // draws the same image into the output again

  int calls = 0;  // draw calls; the renderer resets it

 private:
  void Prepare() const;
  void MakeBloom(RenderTarget::Surfaces& surfaces);
  void Finish(const RenderTarget::Surfaces& surfaces, const SceneLight& light);
  void Copy(const Surface& source, const Surface& target, float threshold = 0);
  void Blur(const Surface& surface, const Surface& temporary);
  void Draw(const Surface& source);  // with the current shader, into the bound surface

  Shader copyShader, blurShader, finishShader, stretchShader;
  int threshold, blurStep, exposure, vignette, bloomStrength;  // uniform locations
  GpuHandle noVertices{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

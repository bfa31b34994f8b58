#pragma once
#include "engine/render/device/Shader.h"
#include "engine/render/device/Surfaces.h"
#include "engine/render/drawing/SceneLight.h"

namespace engine {

// Post-processing: turns the rendered light of the world into the final image, with bloom, exposure, colour grading and
// vignette.
class PostProcessor {
 public:
  PostProcessor();
  void Apply(RenderTarget::Surfaces& surfaces, const SceneLight& light);

  int calls = 0;  // draw calls; the renderer resets it

 private:
  void MakeBloom(RenderTarget::Surfaces& surfaces);
  void Fill(const Surface& surface, const GpuHandle& source);

  Shader copyShader, blurShader, finishShader;
  int threshold, blurStep, finishValues;  // uniform locations
  GpuHandle noVertices{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

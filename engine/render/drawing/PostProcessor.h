#pragma once
#include "engine/render/device/Shader.h"
#include "engine/render/device/Surfaces.h"

namespace engine {

// Post-processing: turns the rendered light of the world into the final image, with bloom, exposure, colour grading and
// vignette. Without HDR, the world already has its final colours, so only bloom and vignette are missing.
//
// Bloom is the glow around everything bright. To make it, the bright parts of the world are copied to a series of
// surfaces, each smaller than the one before, and blurred there. The smaller the surface, the wider its glow.
class PostProcessor {
 public:
  explicit PostProcessor(const RenderQuality& quality);
  void Apply(RenderTarget::Surfaces& surfaces, bool hasBloom);
  void Show(RenderTarget::Surfaces& surfaces);  // draws the image into the output; call it alone to show it again

  int calls = 0;  // draw calls; the renderer resets it

 private:
  void Prepare() const;
  void MakeBloom(const RenderTarget::Surfaces& surfaces);
  // Combines the world and its bloom, into the bound surface. Without HDR, the result is the overlay.
  void Combine(const RenderTarget::Surfaces& surfaces);
  void BlendOverlay(const RenderTarget::Surfaces& surfaces);
  void Copy(const Surface& source, const Surface& target);
  void Blur(const Surface& surface, const Surface& temporary);
  void Draw(const Surface& source);  // with the current shader, into the bound surface

  Shader copyShader, brightShader, blurShader, combineShader;
  int blurStep;  // uniform location
  GpuHandle noVertices{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

/*
 * Forwards the public functions of a render target to its Surfaces, which hold the OpenGL objects.
 */
#include "engine/render/device/RenderTarget.h"

#include <epoxy/gl.h>

#include "engine/render/device/Surfaces.h"

namespace engine {

RenderTarget::RenderTarget(int width, int height, const RenderQuality& quality, Kind kind)
    : surfaces(std::make_unique<Surfaces>(width, height, quality, kind)) {}
// Defined here because unique_ptr can only delete Surfaces where its definition is known.
RenderTarget::~RenderTarget() = default;

int RenderTarget::Width() const {
  return surfaces->output.Width();
}
int RenderTarget::Height() const {
  return surfaces->output.Height();
}

TextureRegion RenderTarget::Output() const {
  return {.texture = &surfaces->output, .size = {static_cast<float>(Width()), static_cast<float>(Height())}};
}

Image RenderTarget::Read() const {
  Image image(Width(), Height());
  // glReadPixels reads from the bound framebuffer, and starts with the bottom row as Image does.
  surfaces->Bind();
  glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return image;
}

}  // namespace engine

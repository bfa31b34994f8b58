/*
 * Renders draw lists into an off-screen target. Read returns the latest picture, with its colours
 * divided by their alpha if the background is transparent.
 */
#include "tools/gallery/OffscreenRenderer.h"

namespace gallery {

OffscreenRenderer::OffscreenRenderer(int width, int height, bool isTransparent)
    : target(width, height), isTransparent(isTransparent) {}

void OffscreenRenderer::Draw(engine::DrawList& world) {
  world.transparentBackground = isTransparent;
  renderer.Draw(world, target);
}

// PNG files don't use premultiplied alpha.
static uint32_t Unpremultiplied(uint32_t pixel) {
  const uint32_t alpha = pixel >> 24;
  // Alpha 0 can't be divided by, and at 255 the division changes nothing. In between, 100 at alpha
  // 200 becomes 127.
  if (alpha == 0 || alpha == 255) return pixel;
  const auto channel = [&](int shift) { return std::min(255u, (pixel >> shift & 0xFF) * 255 / alpha) << shift; };
  return channel(0) | channel(8) | channel(16) | alpha << 24;
}

engine::Image OffscreenRenderer::Read() const {
  engine::Image image = target.Read();
  if (isTransparent) std::ranges::transform(image.pixels, image.pixels.begin(), Unpremultiplied);
  return image;
}

}  // namespace gallery

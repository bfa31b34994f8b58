/*
 * Draws worlds and interfaces into an off-screen target and reads it back as an image. If the
 * background is open, the colours are divided by their alpha on the way out.
 */
#include "tools/gallery/Easel.h"

namespace gallery {

Easel::Easel(int width, int height, bool isOpen) : target(width, height), isOpen(isOpen) {}

void Easel::Clear(engine::Colour ground) {
  renderer.Clear(target, isOpen ? engine::colours::clear : ground);
}

void Easel::Draw(engine::DrawList& world) {
  world.openBackground = isOpen;
  renderer.Draw(world, target);
}

void Easel::Draw(const engine::Painter& interface) {
  renderer.Draw(interface, target);
}

// PNG files don't use premultiplied alpha.
static uint32_t Parted(uint32_t pixel) {
  const uint32_t alpha = pixel >> 24;
  if (alpha == 0 || alpha == 255) return pixel;
  // 64 at alpha 128 becomes 64 * 255 / 128 = 127. The cap keeps a channel above its alpha from
  // spilling into its neighbour.
  const auto channel = [&](int shift) { return std::min(255u, (pixel >> shift & 0xFF) * 255 / alpha) << shift; };
  return channel(0) | channel(8) | channel(16) | alpha << 24;
}

engine::Image Easel::Read() const {
  engine::Image image = target.Read();
  if (isOpen) std::ranges::transform(image.pixels, image.pixels.begin(), Parted);
  return image;
}

}  // namespace gallery

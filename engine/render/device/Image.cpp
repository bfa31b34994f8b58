/*
 * Converts between PNG files and pixels in memory, and multiplies alpha into the colours. PNG
 * files start with the top row, so both reading and writing flip the rows.
 */
#include "engine/render/device/Image.h"

#include <fmt/format.h>

#include <stdexcept>

#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#include <stb_image.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb_image_write.h>

namespace engine {

void Image::Premultiply() {
  for (uint32_t& pixel : pixels) {
    const uint32_t alpha = pixel >> 24;
    // Adding 127 before the division rounds to the nearest value: 200 at alpha 128 becomes 25727 /
    // 255 = 100. The result never exceeds alpha, so no channel spills into the next.
    const auto channel = [&](int shift) { return ((pixel >> shift & 0xFF) * alpha + 127) / 255 << shift; };
    pixel = channel(0) | channel(8) | channel(16) | alpha << 24;
  }
}

Image Image::ReadPng(const std::filesystem::path& file) {
  int width = 0, height = 0, channels = 0;
  stbi_set_flip_vertically_on_load(true);
  // The 4 requests RGBA even from files with fewer channels, which the copy below relies on.
  stbi_uc* data = stbi_load(file.c_str(), &width, &height, &channels, 4);
  if (!data) throw std::runtime_error(fmt::format("Can't read image \"{}\": {}", file.string(), stbi_failure_reason()));
  Image image(width, height);
  std::copy_n(data, image.pixels.size() * 4, reinterpret_cast<stbi_uc*>(image.pixels.data()));
  stbi_image_free(data);
  return image;
}

void Image::WritePng(const std::filesystem::path& file) const {
  stbi_flip_vertically_on_write(true);
  if (!stbi_write_png(file.c_str(), width, height, 4, pixels.data(), width * 4)) {
    throw std::runtime_error(fmt::format("Can't write image \"{}\"", file.string()));
  }
}

}  // namespace engine

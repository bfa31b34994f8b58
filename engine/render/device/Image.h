#pragma once
#include <cstdint>
#include <filesystem>
#include <vector>

namespace engine {

// An image in memory. Pixel (0, 0) is at the bottom left, rows go upwards, and red is in the lowest byte.
struct Image {
  int width = 0, height = 0;
  std::vector<uint32_t> pixels;

  Image() = default;
  Image(int width, int height) : width(width), height(height), pixels(static_cast<size_t>(width) * height) {}

  uint32_t& At(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
  uint32_t At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }

  void Premultiply();  // needed after ReadPng: files don't have the alpha multiplied in

  static Image ReadPng(const std::filesystem::path& file);
  void WritePng(const std::filesystem::path& file) const;
};

}  // namespace engine

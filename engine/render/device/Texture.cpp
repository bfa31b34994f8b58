#include "engine/render/device/Texture.h"

#include <epoxy/gl.h>

#include <stdexcept>

namespace engine {

Texture::Texture(Image source) : image(std::move(source)), changedTo(image.height) {}

Texture::Texture(int width, int height) {
  image.width = width;
  image.height = height;
}

void Texture::Put(int x, int y, const Image& piece) {
  // Filtering also reads the pixels around the piece, which are undefined in a new texture until they are uploaded.
  const int from = std::max(0, y - 1), to = std::min(Height(), y + piece.height + 1);

  // Add rows up to there. Reserve memory for all of them the first time, because moving them later would take too long.
  image.pixels.reserve(static_cast<size_t>(Width()) * Height());
  image.pixels.resize(std::max(image.pixels.size(), static_cast<size_t>(to) * Width()));

  for (int row = 0; row < piece.height; ++row) {
    std::copy_n(&piece.pixels[static_cast<size_t>(row) * piece.width], piece.width, &image.At(x, y + row));
  }

  const bool hasChanges = changedFrom < changedTo;
  changedFrom = hasChanges ? std::min(changedFrom, from) : from;
  changedTo = hasChanges ? std::max(changedTo, to) : to;
}

void SetLinearFiltering() {
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

unsigned Texture::Id() const {
  if (!handle.Id()) {
    glBindTexture(GL_TEXTURE_2D, handle.Make());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Width(), Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    SetLinearFiltering();
    const bool isRenderTarget = image.pixels.empty();
    changedFrom = 0;
    changedTo = isRenderTarget ? 0 : static_cast<int>(image.pixels.size()) / Width();  // all rows so far
  }
  if (changedFrom < changedTo) Upload();
  return handle.Id();
}

void Texture::Upload() const {
  glBindTexture(GL_TEXTURE_2D, handle.Id());
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, Width(), changedTo - changedFrom, GL_RGBA, GL_UNSIGNED_BYTE,
                  &image.pixels[static_cast<size_t>(changedFrom) * Width()]);
  changedFrom = changedTo = 0;
}

Atlas::Atlas(int width, int height) : texture(width, height) {}

bool Atlas::Fits(const Image& image) const {
  const int row = FitsInRow(image) ? y : y + rowHeight + 1;
  return row + image.height + 1 <= texture.Height() && image.width + 2 <= texture.Width();
}

// Fills rows from the bottom up. A gap of one pixel keeps neighbours from bleeding into each other.
TextureRegion Atlas::Add(const Image& image) {
  if (!Fits(image)) throw std::runtime_error("The texture atlas is full");
  if (!FitsInRow(image)) {
    x = 1;
    y += rowHeight + 1;
    rowHeight = 0;
  }

  texture.Put(x, y, image);
  const Vector2 texel{1.0f / static_cast<float>(texture.Width()), 1.0f / static_cast<float>(texture.Height())};
  const Vector2 extent{static_cast<float>(image.width), static_cast<float>(image.height)};
  const TextureRegion region{
      &texture,
      {static_cast<float>(x) * texel.x, static_cast<float>(y) * texel.y, extent.x * texel.x, extent.y * texel.y},
      extent};
  x += image.width + 1;
  rowHeight = std::max(rowHeight, image.height);
  return region;
}

}  // namespace engine

#include "engine/render/device/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>

namespace engine {

Texture::Texture(Image source) : image(std::move(source)) {}

Texture::Texture(int width, int height) {
  image.width = width;
  image.height = height;
}

void Texture::Put(int x, int y, Image piece) {
  newPieces.push_back({x, y, std::move(piece)});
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
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Width(), Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.empty() ? nullptr : image.pixels.data());
    SetLinearFiltering();
  }
  if (!newPieces.empty()) glBindTexture(GL_TEXTURE_2D, handle.Id());
  for (const auto& [x, y, piece] : newPieces)
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, piece.width, piece.height, GL_RGBA, GL_UNSIGNED_BYTE, piece.pixels.data());
  newPieces.clear();
  return handle.Id();
}

// Images of about the same height share rows, so heights are rounded up: to 8, 10, 12, 14, 16, 20, 24, 28, 32, 40 and
// so on, with four steps until the height has doubled.
static int RowHeight(int imageHeight) {
  const int step = std::max(1, static_cast<int>(std::bit_floor(static_cast<unsigned>(imageHeight))) / 4);
  return (imageHeight + step - 1) / step * step;
}

std::optional<TextureRegion> Atlas::Add(const Image& image) {
  // Filtering also reads the pixels around an image, so it gets a transparent border. It shares that with the next one.
  constexpr int border = 1;
  Image bordered(image.width + 2 * border, image.height + 2 * border);
  for (int y = 0; y < image.height; ++y)
    std::copy_n(&image.pixels[static_cast<size_t>(y) * image.width], image.width, &bordered.At(border, y + border));

  Row* row = FindRow(bordered.width, RowHeight(image.height) + 2 * border);
  if (!row) return {};
  const Vector2 corner{static_cast<float>(row->end + border), static_cast<float>(row->y + border)};
  texture.Put(row->end, row->y, std::move(bordered));
  row->end += image.width + border;

  const Vector2 texel{1.0f / static_cast<float>(texture.Width()), 1.0f / static_cast<float>(texture.Height())};
  const Vector2 size{static_cast<float>(image.width), static_cast<float>(image.height)};
  return TextureRegion{&texture, {corner.x * texel.x, corner.y * texel.y, size.x * texel.x, size.y * texel.y}, size};
}

// Prefers a row of exactly this height, then a new row. Once the texture has no space for more rows, the image goes
// into a higher one.
Atlas::Row* Atlas::FindRow(int width, int height) {
  Row* lowest = nullptr;  // of the rows with enough room
  for (Row& row : rows) {
    const bool hasRoom = row.height >= height && row.end + width <= texture.Width();
    if (hasRoom && (!lowest || row.height < lowest->height)) lowest = &row;
  }
  if (lowest && lowest->height == height) return lowest;

  const int top = rows.empty() ? 0 : rows.back().y + rows.back().height;
  const bool canAddRow = top + height <= texture.Height() && width <= texture.Width();
  return canAddRow ? &rows.emplace_back(Row{.y = top, .height = height}) : lowest;
}

}  // namespace engine

#pragma once
#include <optional>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/render/device/GpuHandle.h"
#include "engine/render/device/Image.h"

namespace engine {

// An image that can be drawn. Its pixels are premultiplied. It is uploaded to the graphics card on first use, so it can
// be created and filled without a window.
class Texture {
 public:
  explicit Texture(Image image);
  Texture(int width, int height);  // without pixels: a render target, or to be filled with Put

  int Width() const { return image.width; }
  int Height() const { return image.height; }
  void Put(int x, int y, Image piece);  // copies an image into this one, with its bottom left corner at (x, y)

  // For the renderer: the OpenGL name of the texture. Uploads new pieces first.
  unsigned Id() const;

 private:
  struct Piece {
    int x, y;
    Image image;
  };

  Image image;                           // has the size of the texture, but no pixels unless it was created from them
  mutable std::vector<Piece> newPieces;  // not uploaded yet; to save memory, nothing is kept afterwards
  mutable GpuHandle handle{GpuHandle::Kind::Texture};
};

// For the renderer: sets the bound texture to linear filtering and clamps it at its edges.
void SetLinearFiltering();

// A region of a texture, such as an icon or a glyph.
struct TextureRegion {
  const Texture* texture = nullptr;
  Rect area{0, 0, 1, 1};  // in texture coordinates, from 0 to 1
  Vector2 size;           // in pixels
};

// Packs many small images into one texture, so that they can be drawn in one call. Images of about the same height
// share a row, so that little space is wasted.
class Atlas {
 public:
  Atlas(int width, int height) : texture(width, height) {}
  std::optional<TextureRegion> Add(const Image& image);  // empty if there is no room for it

 private:
  struct Row {
    int y, height;
    int end = 0;  // where the next image begins
  };
  Row* FindRow(int width, int height);  // null if there is no room

  Texture texture;
  std::vector<Row> rows;  // from the bottom up
};

}  // namespace engine

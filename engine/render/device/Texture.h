#pragma once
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
  void Put(int x, int y, const Image& piece);  // copies an image into this one, with its bottom left corner at (x, y)

  // For the renderer: the OpenGL name of the texture. Uploads changed pixels first.
  unsigned Id() const;

 private:
  void Upload() const;

  // Width and height are those of the texture. But Put only adds pixels up to the highest row that it fills, which
  // saves time when the game starts.
  Image image;
  mutable GpuHandle handle{GpuHandle::Kind::Texture};
  mutable int changedFrom = 0, changedTo = 0;  // rows that must be uploaded; the end is exclusive
};

// For the renderer: sets the bound texture to linear filtering and clamps it at its edges.
void SetLinearFiltering();

// A region of a texture, such as an icon or a glyph.
struct TextureRegion {
  const Texture* texture = nullptr;
  Rect area{0, 0, 1, 1};  // in texture coordinates, from 0 to 1
  Vector2 size;           // in pixels
};

// Packs many small images into one texture, so that they can be drawn in one call.
class Atlas {
 public:
  Atlas(int width, int height);
  bool Fits(const Image& image) const;
  TextureRegion Add(const Image& image);  // throws if the atlas is full

 private:
  bool FitsInRow(const Image& image) const { return x + image.width + 1 <= texture.Width(); }

  Texture texture;
  int x = 1, y = 1, rowHeight = 0;
};

}  // namespace engine

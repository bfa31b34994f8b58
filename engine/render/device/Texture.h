#pragma once
#include "engine/core/Rect.h"
#include "engine/render/device/GpuHandle.h"
#include "engine/render/device/Image.h"

namespace engine {

// A picture that can be drawn. Its pixels hold premultiplied colours. It reaches the graphics card when first seen, so
// it can be made and filled without a window.
class Texture {
 public:
  explicit Texture(Image image);
  Texture(int width, int height);  // without pixels of its own: a target draws into it

  int Width() const { return image.width; }
  int Height() const { return image.height; }
  void Put(int x, int y, const Image& piece);

  // For the renderer: what it is called on the graphics card. Uploads what is new.
  unsigned Id() const;

 private:
  void Upload() const;

  Image image;
  mutable GpuHandle handle{GpuHandle::Kind::Texture};
  mutable int changedFrom = 0, changedTo = 0;  // rows
};

// For the renderer: the texture that is bound is smooth between its texels and ends at its edges.
void BlendTexels();

// A part of a texture: an icon, a glyph.
struct Picture {
  const Texture* texture = nullptr;
  Rect area{0, 0, 1, 1};  // in shares of the texture
  Vector2 size;           // in pixels
};

// Many small pictures in one texture, so that they are drawn in one go.
class Atlas {
 public:
  Atlas(int width, int height);
  bool Fits(const Image& image) const;
  Picture Add(const Image& image);  // an error when it is full
  const Texture& Sheet() const { return texture; }

 private:
  bool FitsInRow(const Image& image) const { return x + image.width + 1 <= texture.Width(); }

  Texture texture;
  int x = 1, y = 1, rowHeight = 0;
};

}  // namespace engine

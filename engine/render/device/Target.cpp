/*
 * Manages the surfaces behind a picture that is drawn into, and reads the result back. The world
 * goes into multisampled renderbuffers through DrawWorldInto, and Smooth then averages them into
 * `light`, a texture that can be sampled. DrawInto selects the picture itself. Both DrawInto
 * functions of Target::Surfaces create what they need on first use, so a picture without a world
 * never pays for the larger buffers.
 */
#include "engine/render/device/Target.h"

#include <epoxy/gl.h>

#include "engine/render/device/Surfaces.h"

namespace engine {

namespace {

// Attaches to the framebuffer that is bound at the time, so the caller binds its own first. Colour
// and depth get the same sample count here, as a complete framebuffer requires.
void AddRenderbuffer(GpuHandle& handle, unsigned format, unsigned place, int width, int height) {
  constexpr int samples = 4;
  glBindRenderbuffer(GL_RENDERBUFFER, handle.Make());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, handle.Id());
}

}  // namespace

void Surface::Make(int newWidth, int newHeight) {
  width = newWidth;
  height = newHeight;
  glBindTexture(GL_TEXTURE_2D, texture.Make());
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA16F, width, height, 0, GL_RGBA, GL_FLOAT, nullptr);
  BlendTexels();
  glBindFramebuffer(GL_FRAMEBUFFER, target.Make());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Id(), 0);
}

void Surface::DrawInto() const {
  glBindFramebuffer(GL_FRAMEBUFFER, target.Id());
  glViewport(0, 0, width, height);
}

void Target::Surfaces::DrawInto() {
  // The id is also 0 after the OpenGL context was replaced, which leads to a new framebuffer for
  // the new texture.
  if (!target.Id()) {
    const unsigned texture = shown.Id();
    glBindFramebuffer(GL_FRAMEBUFFER, target.Make());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, target.Id());
  glViewport(0, 0, shown.Width(), shown.Height());
}

void Target::Surfaces::DrawWorldInto() {
  if (!samples.Id()) {
    const auto reduced = [&](int length) {
      return std::max(1, static_cast<int>(static_cast<float>(length) * worldSize));
    };
    int width = reduced(shown.Width()), height = reduced(shown.Height());
    // This binds the framebuffer of `light`, so it has to come before `samples` is bound for the
    // renderbuffers.
    light.Make(width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, samples.Make());
    AddRenderbuffer(colour, GL_RGBA16F, GL_COLOR_ATTACHMENT0, width, height);
    AddRenderbuffer(depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, width, height);
    // Each level halves the one before, rounding down but never below 1: a world of 640 x 360
    // gives 320 x 180, 160 x 90, 80 x 45 and 40 x 22.
    for (size_t i = 0; i < bloomLevels; ++i) {
      width = std::max(1, width / 2);
      height = std::max(1, height / 2);
      bloom[i].Make(width, height);
      blurred[i].Make(width, height);
    }
  }
  glBindFramebuffer(GL_FRAMEBUFFER, samples.Id());
  glViewport(0, 0, light.width, light.height);
}

// Copies only colour, as depth isn't needed once the world is drawn. Call it before `light` is
// read, which holds nothing of the new drawing until then.
void Target::Surfaces::Smooth() const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, samples.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, light.target.Id());
  glBlitFramebuffer(0, 0, light.width, light.height, 0, 0, light.width, light.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Target::Target(int width, int height, float worldSize)
    : surfaces(std::make_unique<Surfaces>(width, height, worldSize)) {}
Target::~Target() = default;

int Target::Width() const {
  return surfaces->shown.Width();
}
int Target::Height() const {
  return surfaces->shown.Height();
}

Picture Target::Shown() const {
  return {.texture = &surfaces->shown, .size = {static_cast<float>(Width()), static_cast<float>(Height())}};
}

Image Target::Read() const {
  Image image(Width(), Height());
  // Selects the framebuffer to read from, and leaves it bound for later drawing.
  surfaces->DrawInto();
  glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return image;
}

}  // namespace engine

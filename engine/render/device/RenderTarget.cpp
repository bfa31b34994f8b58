#include "engine/render/device/RenderTarget.h"

#include <epoxy/gl.h>

#include "engine/render/device/Surfaces.h"

namespace engine {

namespace {

void AddRenderbuffer(GpuHandle& handle, unsigned format, unsigned attachment, int width, int height) {
  int samples = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &samples);  // at least 4, except in some software renderers, which have 1
  samples = std::min(samples, 4);
  glBindRenderbuffer(GL_RENDERBUFFER, handle.Make());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, handle.Id());
}

}  // namespace

void Surface::Make(int newWidth, int newHeight) {
  width = newWidth;
  height = newHeight;
  glBindTexture(GL_TEXTURE_2D, texture.Make());
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA16F, width, height, 0, GL_RGBA, GL_FLOAT, nullptr);
  SetLinearFiltering();
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Make());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Id(), 0);
}

void Surface::Bind() const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Id());
  glViewport(0, 0, width, height);
}

void RenderTarget::Surfaces::Bind() {
  if (!framebuffer.Id()) {
    const unsigned texture = output.Id();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Make());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Id());
  glViewport(0, 0, output.Width(), output.Height());
}

void RenderTarget::Surfaces::BindWorld() {
  if (!sampleFramebuffer.Id()) {
    const auto reduced = [&](int length) {
      return std::max(1, static_cast<int>(static_cast<float>(length) * worldScale));
    };
    int width = reduced(output.Width()), height = reduced(output.Height());
    world.Make(width, height);
    glBindFramebuffer(GL_FRAMEBUFFER, sampleFramebuffer.Make());
    AddRenderbuffer(colourSamples, GL_RGBA16F, GL_COLOR_ATTACHMENT0, width, height);
    AddRenderbuffer(depthSamples, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, width, height);
    for (size_t i = 0; i < bloomLevels; ++i) {
      width = std::max(1, width / 2);
      height = std::max(1, height / 2);
      bloom[i].Make(width, height);
      blurred[i].Make(width, height);
    }
  }
  glBindFramebuffer(GL_FRAMEBUFFER, sampleFramebuffer.Id());
  glViewport(0, 0, world.width, world.height);
}

void RenderTarget::Surfaces::Resolve() const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, sampleFramebuffer.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, world.framebuffer.Id());
  glBlitFramebuffer(0, 0, world.width, world.height, 0, 0, world.width, world.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

RenderTarget::RenderTarget(int width, int height, float worldScale)
    : surfaces(std::make_unique<Surfaces>(width, height, worldScale)) {}
RenderTarget::~RenderTarget() = default;

int RenderTarget::Width() const {
  return surfaces->output.Width();
}
int RenderTarget::Height() const {
  return surfaces->output.Height();
}

TextureRegion RenderTarget::Output() const {
  return {.texture = &surfaces->output, .size = {static_cast<float>(Width()), static_cast<float>(Height())}};
}

Image RenderTarget::Read() const {
  Image image(Width(), Height());
  surfaces->Bind();
  glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return image;
}

}  // namespace engine

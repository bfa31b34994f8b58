#include "engine/render/device/Surfaces.h"

#include <epoxy/gl.h>

#include <algorithm>

namespace engine {

// Surface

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

// RenderTarget::Surfaces

void RenderTarget::Surfaces::Bind() {
  if (!outputFramebuffer.Id()) {
    const unsigned texture = output.Id();
    glBindFramebuffer(GL_FRAMEBUFFER, outputFramebuffer.Make());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, outputFramebuffer.Id());
  glViewport(0, 0, output.Width(), output.Height());
}

void RenderTarget::Surfaces::BindWorld() {
  if (!samples.framebuffer.Id()) MakeWorld();
  glBindFramebuffer(GL_FRAMEBUFFER, samples.framebuffer.Id());
  glViewport(0, 0, world.width, world.height);
}

static void AddRenderbuffer(GpuHandle& handle, unsigned format, unsigned attachment, int width, int height) {
  int mostSamples = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);  // at least 4, except in some software renderers, which have 1
  glBindRenderbuffer(GL_RENDERBUFFER, handle.Make());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(mostSamples, 4), format, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, handle.Id());
}

void RenderTarget::Surfaces::MakeWorld() {
  const auto scaled = [&](int length) {
    return std::max(1, static_cast<int>(static_cast<float>(length) * worldScale));
  };
  world.Make(scaled(output.Width()), scaled(output.Height()));

  glBindFramebuffer(GL_FRAMEBUFFER, samples.framebuffer.Make());
  AddRenderbuffer(samples.colour, GL_RGBA16F, GL_COLOR_ATTACHMENT0, world.width, world.height);
  AddRenderbuffer(samples.depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, world.width, world.height);

  int width = world.width, height = world.height;
  for (size_t i = 0; i < bloomLevels; ++i) {
    width = std::max(1, width / 2);
    height = std::max(1, height / 2);
    bloom[i].Make(width, height);
    blurred[i].Make(width, height);
  }
}

void RenderTarget::Surfaces::Resolve() const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, samples.framebuffer.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, world.framebuffer.Id());
  glBlitFramebuffer(0, 0, world.width, world.height, 0, 0, world.width, world.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace engine

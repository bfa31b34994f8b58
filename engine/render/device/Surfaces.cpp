/*
 * Creates the textures and framebuffers of a render target on demand and selects which one is
 * drawn into. BindWorld comes before drawing the world, and Resolve after it, before anything
 * reads `world`. Handles report 0 once the OpenGL context has been replaced, so the same checks
 * that create the objects on first use also recreate them then.
 */
#include "engine/render/device/Surfaces.h"

#include <epoxy/gl.h>

#include <algorithm>

namespace engine {

// Surface

void Surface::Make(int newWidth, int newHeight, Content content) {
  width = newWidth;
  height = newHeight;
  glBindTexture(GL_TEXTURE_2D, texture.Make());
  if (content == Content::Light)
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA16F, width, height, 0, GL_RGBA, GL_FLOAT, nullptr);
  else  // with the channels in the same order as in most windows, which makes copying them there faster
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA, GL_UNSIGNED_BYTE, nullptr);
  SetLinearFiltering();
  // The framebuffer stays bound afterwards, which MakeWorld relies on.
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Make());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Id(), 0);
}

void Surface::Bind() const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Id());
  glViewport(0, 0, width, height);
}

// RenderTarget::Surfaces

void RenderTarget::Surfaces::Bind() {
  constexpr unsigned window = 0;  // OpenGL's number for it
  // The window brings its own framebuffer, so only images need one.
  if (kind == Kind::Image && !outputFramebuffer.Id()) {
    const unsigned texture = output.Id();
    glBindFramebuffer(GL_FRAMEBUFFER, outputFramebuffer.Make());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, kind == Kind::Window ? window : outputFramebuffer.Id());
  glViewport(0, 0, output.Width(), output.Height());
}

void RenderTarget::Surfaces::BindWorld() {
  // The framebuffer of `world` stands for everything that MakeWorld creates.
  if (!world.framebuffer.Id()) MakeWorld();
  glBindFramebuffer(GL_FRAMEBUFFER, quality.isMultisampled ? samples.framebuffer.Id() : world.framebuffer.Id());
  glViewport(0, 0, world.width, world.height);
}

void RenderTarget::Surfaces::MakeWorld() {
  const auto scaled = [&](int length) {
    return std::max(1, static_cast<int>(static_cast<float>(length) * quality.worldScale));
  };
  world.Make(scaled(output.Width()), scaled(output.Height()),
             quality.isHdr ? Surface::Content::Light : Surface::Content::Picture);

  int samplesPerPixel = 0;  // 0 turns multisampling off
  if (quality.isMultisampled) {
    int most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);  // at least 4, except in some software renderers, which have 1
    // A limit of 8 gives 4 samples and a limit of 1 gives 1. Colour and depth share this count,
    // because a framebuffer with differing counts is incomplete.
    samplesPerPixel = std::min(most, 4);
  }
  const auto addToFramebuffer = [&](GpuHandle& renderbuffer, unsigned format, unsigned attachment) {
    glBindRenderbuffer(GL_RENDERBUFFER, renderbuffer.Make());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samplesPerPixel, format, world.width, world.height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, renderbuffer.Id());
  };
  if (quality.isMultisampled) {
    glBindFramebuffer(GL_FRAMEBUFFER, samples.framebuffer.Make());
    addToFramebuffer(samples.colour, GL_RGBA16F, GL_COLOR_ATTACHMENT0);
  }
  // This attaches to whichever framebuffer is bound: that of the samples, or without multisampling
  // still that of `world`. Making any other surface before this line would put the depth buffer in
  // the wrong place.
  addToFramebuffer(depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);

  // With processorQuality, a 1280 x 720 output has a world of 896 x 504 and bloom surfaces of 224
  // x 126 and 56 x 31. The lower limit of 1 keeps small targets from reaching size 0.
  int width = world.width, height = world.height;
  for (size_t i = 0; i < bloom.size(); ++i) {
    width = std::max(1, width / quality.bloomScale);
    height = std::max(1, height / quality.bloomScale);
    bloom[i].Make(width, height);
    blurred[i].Make(width, height);
  }
  if (!quality.isHdr) overlay.Make(bloom[0].width, bloom[0].height, Surface::Content::Picture);
}

void RenderTarget::Surfaces::Resolve() const {
  if (!quality.isMultisampled) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, samples.framebuffer.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, world.framebuffer.Id());
  // Averaging samples requires both rectangles to have the same size, so stretching to the output
  // can't happen in this step.
  glBlitFramebuffer(0, 0, world.width, world.height, 0, 0, world.width, world.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace engine

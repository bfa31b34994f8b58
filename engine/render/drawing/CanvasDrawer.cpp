/*
 * Uploads all triangles of a painter at once and draws them batch by batch in the painter's order,
 * so that later shapes cover earlier ones without a depth test. The constructor records the vertex
 * layout once. For each batch, Draw then chooses one of two shaders, which share their vertex
 * stage, and sets or lifts the clipping.
 */
#include "engine/render/drawing/CanvasDrawer.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/render/device/Upload.h"

namespace engine {

namespace {

// Maps canvas units to clip space: on a canvas 1280 wide, x = 320 becomes 320 / 1280 * 2 - 1 =
// -0.5.
constexpr std::string_view paintVertex = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texelIn;
layout(location = 2) in vec4 colour;
uniform vec2 canvas;
out vec2 texel;
out vec4 tone;
void main() {
  texel = texelIn;
  tone = colour;
  gl_Position = vec4(position / canvas * 2.0 - 1.0, 0.0, 1.0);
}
)";

constexpr std::string_view plainFragment = R"(
in vec4 tone;
out vec4 result;
void main() { result = tone; }
)";

// To draw a texture in greyscale, add 2 to its x coordinates.
constexpr std::string_view texturedFragment = R"(
in vec2 texel;
in vec4 tone;
out vec4 result;
uniform sampler2D source;
void main() {
  bool isGrey = texel.x > 1.5;
  vec4 painted = texture(source, isGrey ? texel - vec2(2.0, 0.0) : texel);
  if (isGrey) painted.rgb = vec3(dot(painted.rgb, vec3(0.3, 0.59, 0.11)));
  result = painted * tone;
}
)";

// Clips to whole pixels, rounded in the same way as the edges of adjacent shapes.
void Clip(const Rect& area, float unitsPerPixel) {
  // Rounds the edges, not the width. At 1 unit per pixel, an area from 1.2 to 2.6 covers pixels 1
  // to 3 and is 2 wide, although its width of 1.4 would round to 1.
  const int left = RoundToInt(area.x / unitsPerPixel), bottom = RoundToInt(area.y / unitsPerPixel);
  const int right = RoundToInt(area.MaxX() / unitsPerPixel), top = RoundToInt(area.MaxY() / unitsPerPixel);
  glEnable(GL_SCISSOR_TEST);
  // OpenGL rejects negative sizes and would keep the previous scissor box. A size of 0 hides the
  // whole batch.
  glScissor(left, bottom, std::max(0, right - left), std::max(0, top - bottom));
}

}  // namespace

CanvasDrawer::CanvasDrawer()
    : plainShader("plain", {paintVertex}, {plainFragment}),
      texturedShader("textured", {paintVertex}, {texturedFragment}),
      plainCanvas(plainShader.Uniform("canvas")),
      texturedCanvas(texturedShader.Uniform("canvas")) {
  texturedShader.SetTexture("source", 0);
  // The vertex array must be bound first, because it records the attributes below together with
  // the buffer bound at that time.
  glBindVertexArray(layout.Make());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Make());
  const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  constexpr int stride = sizeof(PaintVertex);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(PaintVertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, stride, at(offsetof(PaintVertex, texel)));
  // Normalised, so bytes from 0 to 255 arrive in the shader as 0 to 1.
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(PaintVertex, colour)));
  for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
}

void CanvasDrawer::Draw(const Painter& painter) {
  const std::vector<PaintVertex>& vertices = painter.Vertices();
  if (vertices.empty()) return;
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  // Expects colours already multiplied by their alpha. A colour with alpha 0 is simply added to
  // what is behind it.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(layout.Id());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Id());
  Upload(GL_ARRAY_BUFFER, std::as_bytes(std::span(vertices)), GL_STREAM_DRAW);
  // A uniform is set in the program in use, so each shader must be active while it gets the canvas
  // size.
  texturedShader.Use();
  glUniform2f(texturedCanvas, painter.Size().x, painter.Size().y);
  plainShader.Use();
  glUniform2f(plainCanvas, painter.Size().x, painter.Size().y);
  glActiveTexture(GL_TEXTURE0);

  for (const Painter::Batch& batch : painter.Batches()) {
    if (batch.texture) {
      texturedShader.Use();
      glBindTexture(GL_TEXTURE_2D, batch.texture->Id());
    } else {
      plainShader.Use();
    }
    if (batch.clip) {
      Clip(*batch.clip, painter.UnitsPerPixel());
    } else {
      glDisable(GL_SCISSOR_TEST);
    }
    glDrawArrays(GL_TRIANGLES, static_cast<int>(batch.first), static_cast<int>(batch.count));
    ++calls;
  }
  // Otherwise the last clip area would also limit later drawing and clearing.
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine

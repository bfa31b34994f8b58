#include "engine/render/drawing/PostProcessor.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

// A single triangle that covers the whole target. On the target, `texel` is from 0 to 1.
constexpr std::string_view coverVertex = R"(
out vec2 texel;
void main() {
  const vec2 corners[3] = vec2[](vec2(0.0, 0.0), vec2(2.0, 0.0), vec2(0.0, 2.0));
  texel = corners[gl_VertexID];
  gl_Position = vec4(texel * 2.0 - 1.0, 0.0, 1.0);
}
)";

// Copies a surface to one of another size. The threshold is subtracted from the brightness of each pixel, so that only
// bright ones remain.
constexpr std::string_view copyFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D source;
uniform float threshold;
void main() {
  vec3 c = texture(source, texel).rgb;
  float brightness = max(c.r, max(c.g, c.b));
  result = vec4(c * max(0.0, brightness - threshold) / max(brightness, 0.0001), 1.0);
}
)";

// A Gaussian blur over nine texels. Linear filtering reads two of them at a time.
constexpr std::string_view blurFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D source;
uniform vec2 step;
void main() {
  result = texture(source, texel) * 0.2270270;
  result += (texture(source, texel + step * 1.3846154) + texture(source, texel - step * 1.3846154)) * 0.3162162;
  result += (texture(source, texel + step * 3.2307692) + texture(source, texel - step * 3.2307692)) * 0.0702703;
}
)";

// Makes the final image, in the size of the world.
constexpr std::string_view finishFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D world;
uniform sampler2D bloom;
uniform float exposure;
uniform float vignette;       // how much darker the corners are
uniform float bloomStrength;  // 0 if there is no bloom

// Compresses any brightness into the range from 0 to 1. This is a common approximation of how film reacts to light.
vec3 ToneCurve(vec3 x) { return x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14); }

void main() {
  vec4 lit = texelFetch(world, ivec2(gl_FragCoord.xy), 0);
  vec3 c = lit.rgb;
  if (bloomStrength > 0.0) c += texture(bloom, texel).rgb * bloomStrength;  // otherwise uninitialised: may contain NaN
  c *= exposure;

  // Make colours slightly stronger by moving them away from the grey of the same brightness.
  const float saturation = 1.08;
  float grey = dot(c, vec3(0.2126, 0.7152, 0.0722));
  c = max(vec3(0.0), mix(vec3(grey), c, saturation));

  // Tone mapping. If each channel follows the curve on its own, orange turns yellow. If all of them are scaled like the
  // brightest, they keep their hue, but very bright things never look white. This is in between.
  float brightest = max(c.r, max(c.g, c.b));
  vec3 eachOnItsOwn = ToneCurve(c);
  vec3 likeBrightest = c * (ToneCurve(vec3(brightest)).r / max(brightest, 0.0001));
  c = min(vec3(1.0), mix(eachOnItsOwn, likeBrightest, 0.7));

  vec2 fromCentre = (texel - 0.5) * 2.0;  // -1 and 1 are the edges
  float towardsCorner = smoothstep(0.3, 1.5, dot(fromCentre, fromCentre) * 0.75);
  c *= 1.0 - vignette * towardsCorner;
  c = pow(c, vec3(1.0 / 2.2));  // gamma

  // Add noise of half a step of brightness in either direction, to prevent banding on dark surfaces.
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  result = vec4(c + (noise - 0.5) / 255.0, lit.a);
}
)";

// Don't add anything to this shader. In Mesa, processors draw much faster if it does nothing but read a texture.
constexpr std::string_view stretchFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D finished;
void main() { result = texture(finished, texel); }
)";

}  // namespace

PostProcessor::PostProcessor()
    : copyShader("copy", {coverVertex}, {copyFragment}),
      blurShader("blur", {coverVertex}, {blurFragment}),
      finishShader("finish", {coverVertex}, {finishFragment}),
      stretchShader("stretch", {coverVertex}, {stretchFragment}),
      threshold(copyShader.Uniform("threshold")),
      blurStep(blurShader.Uniform("step")),
      exposure(finishShader.Uniform("exposure")),
      vignette(finishShader.Uniform("vignette")),
      bloomStrength(finishShader.Uniform("bloomStrength")) {
  finishShader.SetTexture("world", 0);
  finishShader.SetTexture("bloom", 1);
  noVertices.Make();
}

void PostProcessor::Apply(RenderTarget::Surfaces& surfaces, const SceneLight& light) {
  Prepare();
  if (light.bloom) MakeBloom(surfaces);
  if (surfaces.IsStretched()) {
    surfaces.finished.Bind();
    Finish(surfaces, light);
  }
  Show(surfaces, light);
}

void PostProcessor::Show(RenderTarget::Surfaces& surfaces, const SceneLight& light) {
  Prepare();
  surfaces.Bind();
  if (!surfaces.IsStretched()) return Finish(surfaces, light);
  stretchShader.Use();
  Draw(surfaces.finished);
}

void PostProcessor::Prepare() const {
  glBindVertexArray(noVertices.Id());
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
}

void PostProcessor::Finish(const RenderTarget::Surfaces& surfaces, const SceneLight& light) {
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, surfaces.bloom[surfaces.SharpestBloom()].texture.Id());
  finishShader.Use();
  glUniform1f(exposure, light.exposure);
  glUniform1f(vignette, light.vignette);
  glUniform1f(bloomStrength, light.bloom ? 0.7f : 0);
  Draw(surfaces.world);
}

void PostProcessor::MakeBloom(RenderTarget::Surfaces& surfaces) {
  constexpr float brightEnough = 0.9f;
  auto& levels = surfaces.bloom;  // the largest first
  const size_t sharpest = surfaces.SharpestBloom();
  Copy(surfaces.world, levels[sharpest], brightEnough);
  Blur(levels[sharpest], surfaces.blurred[sharpest]);
  for (size_t i = sharpest + 1; i < levels.size(); ++i) {
    Copy(levels[i - 1], levels[i]);
    Blur(levels[i], surfaces.blurred[i]);
  }

  // Enlarge each level and blend it into the next larger one, beginning with the smallest. The final pass, which has
  // far more pixels, then has to read only the largest.
  constexpr float weights[] = {0.7f, 0.63f, 0.55f, 0.42f};  // of level 1 in level 0, of level 2 in level 1, and so on
  static_assert(std::size(weights) == RenderTarget::Surfaces::bloomLevels - 1);
  glEnable(GL_BLEND);
  glBlendFunc(GL_CONSTANT_ALPHA, GL_ONE_MINUS_CONSTANT_ALPHA);
  for (size_t i = levels.size() - 1; i > sharpest; --i) {
    glBlendColor(0, 0, 0, weights[i - 1]);
    Copy(levels[i], levels[i - 1]);
  }
  glDisable(GL_BLEND);
}

void PostProcessor::Copy(const Surface& source, const Surface& target, float newThreshold) {
  copyShader.Use();
  glUniform1f(threshold, newThreshold);
  target.Bind();
  Draw(source);
}

// Blurs it horizontally, then vertically.
void PostProcessor::Blur(const Surface& surface, const Surface& temporary) {
  blurShader.Use();
  glUniform2f(blurStep, 1 / static_cast<float>(surface.width), 0);
  temporary.Bind();
  Draw(surface);
  glUniform2f(blurStep, 0, 1 / static_cast<float>(surface.height));
  surface.Bind();
  Draw(temporary);
}

void PostProcessor::Draw(const Surface& source) {
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, source.texture.Id());
  glDrawArrays(GL_TRIANGLES, 0, 3);
  ++calls;
}

}  // namespace engine

#include "engine/render/drawing/PostProcessor.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

// A single triangle that covers the whole target.
constexpr std::string_view coverVertex = R"(
out vec2 texel;
void main() {
  texel = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
  gl_Position = vec4(texel * 2.0 - 1.0, 0.0, 1.0);
}
)";

// Copies a surface into one of another size. Keeps only what is brighter than the threshold, which can be 0.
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

constexpr std::string_view finishFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D world;
uniform sampler2D bloom;
uniform vec3 values;  // exposure, vignette, bloom

// Tone mapping: compresses any brightness into the range from 0 to 1.
vec3 Curve(vec3 x) { return x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14); }

void main() {
  vec4 lit = texture(world, texel);
  vec3 c = lit.rgb;
  if (values.z > 0.0) c += texture(bloom, texel).rgb * values.z;  // uninitialised without bloom: may contain NaN
  c *= values.x;

  // Make colours slightly stronger by moving them away from the grey of the same brightness.
  const float saturation = 1.08;
  float grey = dot(c, vec3(0.2126, 0.7152, 0.0722));
  c = max(vec3(0.0), mix(vec3(grey), c, saturation));

  // Tone-map mostly by the brightest channel; otherwise, orange would turn yellow.
  float brightest = max(c.r, max(c.g, c.b));
  vec3 byBrightest = c * (Curve(vec3(brightest)).r / max(brightest, 0.0001));
  c = min(vec3(1.0), mix(Curve(c), byBrightest, 0.7));

  // Vignette, then gamma
  vec2 fromCentre = (texel - 0.5) * 2.0;
  c *= 1.0 - values.y * smoothstep(0.3, 1.5, dot(fromCentre, fromCentre) * 0.75);
  c = pow(c, vec3(1.0 / 2.2));

  // Dither by half a step to prevent banding on dark surfaces.
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  result = vec4(c + (noise - 0.5) / 255.0, lit.a);
}
)";

}  // namespace

PostProcessor::PostProcessor()
    : copyShader("copy", {coverVertex}, {copyFragment}),
      blurShader("blur", {coverVertex}, {blurFragment}),
      finishShader("finish", {coverVertex}, {finishFragment}),
      threshold(copyShader.Uniform("threshold")),
      blurStep(blurShader.Uniform("step")),
      finishValues(finishShader.Uniform("values")) {
  finishShader.SetTexture("world", 0);
  finishShader.SetTexture("bloom", 1);
  noVertices.Make();
}

void PostProcessor::Apply(RenderTarget::Surfaces& surfaces, const SceneLight& light) {
  constexpr float bloomStrength = 0.7f;
  glBindVertexArray(noVertices.Id());
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
  if (light.bloom) MakeBloom(surfaces);

  surfaces.Bind();
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, surfaces.bloom[0].texture.Id());
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, surfaces.world.texture.Id());
  finishShader.Use();
  glUniform3f(finishValues, light.exposure, light.vignette, light.bloom ? bloomStrength : 0);
  glDrawArrays(GL_TRIANGLES, 0, 3);
  ++calls;
}

void PostProcessor::MakeBloom(RenderTarget::Surfaces& surfaces) {
  constexpr float bloomThreshold = 0.9f;
  const GpuHandle* source = &surfaces.world.texture;
  for (size_t i = 0; i < RenderTarget::Surfaces::bloomLevels; ++i) {
    const Surface &level = surfaces.bloom[i], &blurredInX = surfaces.blurred[i];
    copyShader.Use();
    glUniform1f(threshold, i == 0 ? bloomThreshold : 0);
    Fill(level, *source);
    blurShader.Use();
    glUniform2f(blurStep, 1 / static_cast<float>(level.width), 0);
    Fill(blurredInX, level.texture);
    glUniform2f(blurStep, 0, 1 / static_cast<float>(level.height));
    Fill(level, blurredInX.texture);
    source = &level.texture;
  }

  // Enlarge each level and blend it into the next larger one. The final pass, which has far more pixels, then has to
  // read only the largest.
  constexpr float smallerWeight[] = {0.7f, 0.63f, 0.55f, 0.42f};
  static_assert(std::size(smallerWeight) == RenderTarget::Surfaces::bloomLevels - 1);
  copyShader.Use();
  glUniform1f(threshold, 0);
  glEnable(GL_BLEND);
  glBlendFunc(GL_CONSTANT_ALPHA, GL_ONE_MINUS_CONSTANT_ALPHA);
  for (size_t i = std::size(smallerWeight); i-- > 0;) {
    glBlendColor(0, 0, 0, smallerWeight[i]);
    Fill(surfaces.bloom[i], surfaces.bloom[i + 1].texture);
  }
  glDisable(GL_BLEND);
}

void PostProcessor::Fill(const Surface& surface, const GpuHandle& source) {
  surface.Bind();
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, source.Id());
  glDrawArrays(GL_TRIANGLES, 0, 3);
  ++calls;
}

}  // namespace engine

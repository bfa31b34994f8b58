#include "engine/render/drawing/PostProcessor.h"

#include <epoxy/gl.h>

#include "engine/render/drawing/SceneBlock.h"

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

// Copies a surface to one of another size. Don't add anything to this shader. In Mesa, processors draw much faster if
// it does nothing but read a texture.
constexpr std::string_view copyFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D source;
void main() { result = texture(source, texel); }
)";

// Copies only what is bright. The rest becomes black.
constexpr std::string_view brightFragment = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D world;
void main() {
  const float brightEnough = 0.9;
  vec3 c = LightOf(texture(world, texel).rgb);
  float brightness = max(c.r, max(c.g, c.b));
  result = vec4(c * max(0.0, brightness - brightEnough) / max(brightness, 0.0001), 1.0);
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

constexpr std::string_view combineSource = R"(
in vec2 texel;
out vec4 result;
uniform sampler2D world;
uniform sampler2D bloom;

vec3 Bloom() {
  if (bloomStrength == 0.0) return vec3(0.0);  // the texture is uninitialised: it may contain NaN
  return texture(bloom, texel).rgb * bloomStrength;
}

// The corners are darker.
float Vignette() {
  vec2 fromCentre = (texel - 0.5) * 2.0;  // -1 and 1 are the edges
  float towardsCorner = smoothstep(0.3, 1.5, dot(fromCentre, fromCentre) * 0.75);
  return 1.0 - vignette * towardsCorner;
}
)";

// With HDR, this makes the final image.
constexpr std::string_view imageFragment = R"(
void main() {
  vec4 lit = texture(world, texel);
  vec3 c = pow(ToneMapped(lit.rgb + Bloom()) * Vignette(), 1.0 / gamma);

  // Add noise of half a step of brightness in either direction, to prevent banding on dark surfaces.
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  result = vec4(c + (noise - 0.5) / 255.0, lit.a);
}
)";

// Without HDR, this makes an overlay that adds bloom and vignette to the world. It has only a fraction of its size,
// because this is a lot of work for a processor. Its colour is the glow, and its alpha is the brightness that the
// vignette leaves: a colour `c` of the world becomes glow * (1 - c) + c * alpha. That is exact for the colour in the
// middle of a texel, and nearly right for those around it.
constexpr std::string_view overlayFragment = R"(
void main() {
  vec3 light = LightOf(texture(world, texel).rgb);
  vec3 before = Drawn(light), after = Drawn(light + Bloom());
  vec3 glow = (after - before) / max(1.0 - before, 0.01);

  // Where a channel is already 1, the glow is multiplied by 0, so it could have any value. But the overlay is coarse, so
  // some of it ends up on darker surfaces beside this one. Use the glow that suits those.
  glow = mix(glow, DrawnEffect(vec4(Bloom(), 0.0)).rgb, pow(before, vec3(8.0)));
  result = vec4(glow, 1.0) * pow(Vignette(), 1.0 / gamma.x);
}
)";

}  // namespace

PostProcessor::PostProcessor(const RenderQuality& quality)
    : copyShader("copy", {coverVertex}, {copyFragment}),
      brightShader("bright", {coverVertex}, {SceneBlock::Source(quality), brightFragment}),
      blurShader("blur", {coverVertex}, {blurFragment}),
      combineShader("combine", {coverVertex},
                    {SceneBlock::Source(quality), combineSource, quality.isHdr ? imageFragment : overlayFragment}),
      blurStep(blurShader.Uniform("step")) {
  combineShader.SetTexture("world", 0);
  combineShader.SetTexture("bloom", 1);
  noVertices.Make();
}

void PostProcessor::Apply(RenderTarget::Surfaces& surfaces, bool hasBloom) {
  Prepare();
  if (hasBloom) MakeBloom(surfaces);
  if (!surfaces.quality.isHdr) BlendOverlay(surfaces);
  Show(surfaces);
}

void PostProcessor::Show(RenderTarget::Surfaces& surfaces) {
  Prepare();
  surfaces.Bind();
  if (surfaces.quality.isHdr) return Combine(surfaces);
  copyShader.Use();
  Draw(surfaces.world);
}

void PostProcessor::Prepare() const {
  glBindVertexArray(noVertices.Id());
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glDisable(GL_BLEND);
}

void PostProcessor::Combine(const RenderTarget::Surfaces& surfaces) {
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, surfaces.bloom[0].texture.Id());
  combineShader.Use();
  Draw(surfaces.world);
}

void PostProcessor::BlendOverlay(const RenderTarget::Surfaces& surfaces) {
  surfaces.overlay.Bind();
  Combine(surfaces);
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_ONE_MINUS_DST_COLOR, GL_SRC_ALPHA, GL_ZERO, GL_ONE);  // keeps the alpha of the world
  Copy(surfaces.overlay, surfaces.world);
  glDisable(GL_BLEND);
}

void PostProcessor::MakeBloom(const RenderTarget::Surfaces& surfaces) {
  const auto& levels = surfaces.bloom;  // the largest first
  brightShader.Use();
  levels[0].Bind();
  Draw(surfaces.world);
  Blur(levels[0], surfaces.blurred[0]);
  for (size_t i = 1; i < levels.size(); ++i) {
    Copy(levels[i - 1], levels[i]);
    Blur(levels[i], surfaces.blurred[i]);
  }

  // Enlarge each level and blend it into the next larger one, beginning with the smallest. Then only the largest has to
  // be read in the end, when there may be far more pixels.
  constexpr float weights[] = {0.42f, 0.55f, 0.63f, 0.7f};  // of the smallest in the next larger one, and so on
  glEnable(GL_BLEND);
  glBlendFunc(GL_CONSTANT_ALPHA, GL_ONE_MINUS_CONSTANT_ALPHA);
  for (size_t i = levels.size() - 1; i > 0; --i) {
    glBlendColor(0, 0, 0, weights[levels.size() - 1 - i]);
    Copy(levels[i], levels[i - 1]);
  }
  glDisable(GL_BLEND);
}

void PostProcessor::Copy(const Surface& source, const Surface& target) {
  copyShader.Use();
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

/*
 * Gathers camera, light, fog and lamps of a draw list in one uniform buffer, and supplies the GLSL
 * that reads it. Source joins the declaration of the block with the code that shaders share. Fill
 * computes the matrices, picks the lamps and uploads a Block. It has to run before anything is
 * drawn with these values, and again for another list, since each call replaces the contents.
 */
#include "engine/render/drawing/SceneBlock.h"

#include <epoxy/gl.h>

#include "engine/render/drawing/ToneMapping.h"
#include "engine/render/drawing/ViewPlanes.h"

namespace engine {

namespace {

static_assert(SceneBlock::maxLamps == 24, "the shaders write this number out");
constexpr std::string_view blockSource = R"(
layout(std140) uniform Scene {
  mat4 toClip;
  mat4 toShadow;
  vec4 eye;
  vec4 focus;
  vec4 cameraRight;
  vec4 cameraUp;
  vec4 skyLight;
  vec4 groundLight;
  vec4 sunLight;
  vec4 towardsSun;
  vec4 rimLight;
  vec4 fog;               // a: distance at which it is complete
  float fogStart;         // distance
  float exposure;
  float vignette;         // how much darker the corners are
  float bloomStrength;    // 0 if there is no bloom
  vec4 lampPosition[24];  // w: radius
  vec4 lampLight[24];
};

float Fogginess(vec3 position) {
  return clamp((distance(position, eye.xyz) - fogStart) / (fog.a - fogStart), 0.0, 1.0);
}
)";

// Must have the same layout as the uniform block above.
struct Block {
  Matrix toClip, toShadow;
  Vector4 eye, focus, cameraRight, cameraUp, skyLight, groundLight, sunLight, towardsSun, rimLight, fog;
  // In std140, arrays start at a multiple of 16 bytes. These four floats fill exactly 16, so no
  // padding is needed; a fifth would need three more beside it.
  float fogStart, exposure, vignette, bloomStrength;
  Vector4 lampPosition[SceneBlock::maxLamps], lampLight[SceneBlock::maxLamps];
};

// Converts to linear first, because the strength scales light, not the encoded colour. Fill
// replaces the w of 1 for the fog.
Vector4 LinearLight(Colour colour, float strength) {
  const Colour light = colour.Linear() * strength;
  return {light.r, light.g, light.b, 1};
}
Vector4 ToVector4(Vector3 v, float w = 0) {
  return {v.x, v.y, v.z, w};
}

// Looks at the focus along the sun's rays. The view moves in steps of whole texels; otherwise the edges of shadows
// would crawl.
Matrix ShadowView(Vector3 towardsSun, Vector3 focus, int pixels) {
  constexpr float reach = SceneBlock::shadowReach;
  // With 2048 pixels, for example, a texel is 26 / 2048 = 0.0127 units, and a centre.x of 1 is
  // rounded down to 78 texels, or 0.990. Depth needs no rounding, as it doesn't affect which texel
  // a point falls on.
  const float texel = reach / static_cast<float>(pixels);
  const Rotation toLightSpace = Rotation::Look(-towardsSun).Inverse();
  Vector3 centre = toLightSpace * focus;
  centre.x = std::floor(centre.x / texel) * texel;
  centre.y = std::floor(centre.y / texel) * texel;
  // The right matrix applies first: it turns the world into light space and moves the centre to
  // the origin. The scale of 2 / 26 then maps 13 units in each direction to 1, the edge of clip
  // space.
  return Matrix::FromTransform({}, {}, one * (2 / reach)) * Matrix::FromTransform(-centre, toLightSpace);
}

}  // namespace

std::string SceneBlock::Source(const RenderQuality& quality) {
  return fmt::format("{}{}{}", quality.ShaderSource(), blockSource, toneMapping::source);
}

SceneBlock::SceneBlock() {
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.Make());
  glBufferData(GL_UNIFORM_BUFFER, sizeof(Block), nullptr, GL_STREAM_DRAW);
}

void SceneBlock::Fill(const DrawList& list, const RenderQuality& quality) {
  const Camera& camera = list.camera;
  const SceneLight& light = list.light;
  toClip = camera.WorldToClip();
  toShadow = ShadowView(light.towardsSun, list.focus, quality.shadowPixels);
  ChooseLamps(list, chosen);

  Block block{.toClip = toClip,
              .toShadow = toShadow,
              .eye = ToVector4(camera.position),
              .focus = ToVector4(list.focus),
              .cameraRight = ToVector4(camera.rotation * right),
              .cameraUp = ToVector4(camera.rotation * up),
              .skyLight = LinearLight(light.sky, light.skyStrength),
              .groundLight = LinearLight(light.ground, light.groundStrength),
              .sunLight = LinearLight(light.sun, light.sunStrength),
              .towardsSun = ToVector4(Normalized(light.towardsSun)),
              .rimLight = LinearLight(light.rim, light.rimStrength),
              .fog = LinearLight(light.fog, 1),
              .fogStart = light.fogStart,
              .exposure = light.exposure,
              .vignette = light.vignette,
              .bloomStrength = light.bloom ? 0.7f : 0};
  // Fogginess divides by the distance between start and end, so they must differ. With a start of
  // 20 and an end of 60, a point 30 away gets (30 - 20) / 40 = 0.25.
  block.fog.w = light.fogEnd;
  // ChooseLamps leaves at most maxLamps, so this only adds lamps, whose light is black.
  chosen.resize(maxLamps, {.strength = 0});  // the shaders always add up all of them
  for (size_t i = 0; i < maxLamps; ++i) {
    block.lampPosition[i] = ToVector4(chosen[i].position, chosen[i].radius);
    block.lampLight[i] = LinearLight(chosen[i].colour, chosen[i].strength);
  }
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.Id());
  // Allocating new storage spares the driver from waiting for draws that still read the old
  // contents.
  glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
  // The binding point belongs to the context, not to this object: the block filled last is the one
  // in use.
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffer.Id());
}

void SceneBlock::ChooseLamps(const DrawList& list, std::vector<Lamp>& chosen) {
  constexpr float dimmingDistance = 1.5f;
  constexpr float largestFacet = 2;  // facets are lit at their corners, which may be this far outside the view
  const auto distance = [&](const Lamp& lamp) { return Distance(lamp.position, list.focus); };
  const ViewPlanes view(list.camera.WorldToClip());
  const auto lightsView = [&](const Lamp& lamp) { return view.MayShow(lamp.position, lamp.radius + largestFacet); };
  chosen.clear();
  std::ranges::copy_if(list.lamps, std::back_inserter(chosen), lightsView);
  if (chosen.size() <= maxLamps) return;
  // Sorts one lamp more than fits: the nearest one left out sets the cutoff. The return above
  // guarantees that it exists.
  std::ranges::partial_sort(chosen, chosen.begin() + maxLamps + 1, {}, distance);
  const float cutoff = distance(chosen[maxLamps]);
  chosen.resize(maxLamps);
  // With a cutoff of 10, a lamp at 8.5 or nearer keeps its full strength, one at 9.4 gets 0.6 /
  // 1.5 = 0.4 of it, and one at 10 gets none. So two lamps can swap places at the cutoff
  // unnoticed. These are copies; the list keeps its strengths.
  for (Lamp& lamp : chosen) lamp.strength *= Clamp01((cutoff - distance(lamp)) / dimmingDistance);
}

}  // namespace engine

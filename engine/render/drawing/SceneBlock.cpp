#include "engine/render/drawing/SceneBlock.h"

#include <epoxy/gl.h>

namespace engine {

const std::string_view SceneBlock::source = R"(
layout(std140) uniform Scene {
  mat4 toClip;
  mat4 toShadow;
  vec4 eye;
  vec4 focus;
  vec4 cameraRight;
  vec4 cameraUp;
  vec4 sky;
  vec4 ground;
  vec4 sun;
  vec4 towardsSun;
  vec4 rim;
  vec4 fog;            // a: distance at which it is complete
  vec4 fogStart;       // x: distance
  vec4 lampPlace[12];  // w: radius, 0 for none
  vec4 lampLight[12];
};

float Fogginess(vec3 place) {
  return clamp((distance(place, eye.xyz) - fogStart.x) / (fog.a - fogStart.x), 0.0, 1.0);
}
)";

namespace {

// Must have the same layout as the uniform block above.
struct Block {
  Matrix toClip, toShadow;
  Vector4 eye, focus, cameraRight, cameraUp, sky, ground, sun, towardsSun, rim, fog, fogStart;
  Vector4 lampPlace[SceneBlock::lampCount], lampLight[SceneBlock::lampCount];
};

Vector4 Strong(Colour colour, float strength) {
  const Colour light = colour.Linear() * strength;
  return {light.r, light.g, light.b, 1};
}
Vector4 Wide(Vector3 v, float w = 0) {
  return {v.x, v.y, v.z, w};
}

// Looks at the focus along the sun's rays. It moves in steps of whole texels; otherwise the edges of shadows would
// crawl.
Matrix ShadowView(Vector3 towardsSun, Vector3 focus) {
  constexpr float reach = SceneBlock::shadowReach, texel = reach / SceneBlock::shadowPixels;
  const Rotation turned = Rotation::Look(-towardsSun).Inverse();
  Vector3 centre = turned * focus;
  centre.x = std::floor(centre.x / texel) * texel;
  centre.y = std::floor(centre.y / texel) * texel;
  return Matrix::Placed({}, {}, one * (2 / reach)) * Matrix::Placed(-centre, turned);
}

}  // namespace

SceneBlock::SceneBlock() {
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.Make());
  glBufferData(GL_UNIFORM_BUFFER, sizeof(Block), nullptr, GL_STREAM_DRAW);
}

void SceneBlock::Fill(const DrawList& list) {
  const Camera& camera = list.camera;
  const SceneLight& light = list.light;
  toClip = camera.ToClip();
  toShadow = ShadowView(light.towardsSun, list.focus);
  ChooseLamps(list.lamps, list.focus, chosen);

  Block block{.toClip = toClip,
              .toShadow = toShadow,
              .eye = Wide(camera.position),
              .focus = Wide(list.focus),
              .cameraRight = Wide(camera.rotation * right),
              .cameraUp = Wide(camera.rotation * up),
              .sky = Strong(light.sky, light.skyStrength),
              .ground = Strong(light.ground, light.groundStrength),
              .sun = Strong(light.sun, light.sunStrength),
              .towardsSun = Wide(Normalized(light.towardsSun)),
              .rim = Strong(light.rim, light.rimStrength),
              .fog = Strong(light.fog, 1),
              .fogStart = {light.fogStart}};
  block.fog.w = light.fogEnd;
  for (size_t i = 0; i < chosen.size(); ++i) {
    block.lampPlace[i] = Wide(chosen[i].position, chosen[i].radius);
    block.lampLight[i] = Strong(chosen[i].colour, chosen[i].strength);
  }
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.Id());
  glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffer.Id());
}

void SceneBlock::ChooseLamps(const std::vector<Lamp>& lamps, Vector3 focus, std::vector<Lamp>& chosen) {
  constexpr float dimmingWay = 1.5f;
  const auto nearer = [&](const Lamp& a, const Lamp& b) {
    return LengthSquared(a.position - focus) < LengthSquared(b.position - focus);
  };
  chosen = lamps;
  if (chosen.size() <= lampCount) return;
  std::partial_sort(chosen.begin(), chosen.begin() + lampCount + 1, chosen.end(), nearer);
  const float leftOut = Distance(chosen[lampCount].position, focus);
  chosen.resize(lampCount);
  for (Lamp& lamp : chosen) lamp.strength *= Clamp01((leftOut - Distance(lamp.position, focus)) / dimmingWay);
}

}  // namespace engine

/*
 * Packs a frame's camera, light, fog and lamps into one uniform buffer, which shaders read through
 * the GLSL declaration in source. Fill does the work once a draw list is complete: it derives the
 * clip and shadow matrices, lets ChooseLamps reduce the lamps to what the arrays hold, and uploads
 * the result. The GLSL text and the Block struct describe the same bytes, so they must change
 * together.
 */
#include "engine/render/SceneBlock.h"

#include <epoxy/gl.h>

namespace engine {

const std::string_view SceneBlock::source = R"(
layout(std140) uniform Scene {
  mat4 toClip;
  mat4 toShadow;
  vec4 eye;
  vec4 focus;
  vec4 secondFocus;
  vec4 cameraRight;
  vec4 cameraUp;
  vec4 sky;
  vec4 ground;
  vec4 sun;
  vec4 towardsSun;
  vec4 rim;
  vec4 fog;            // a: where it is complete
  vec4 fogStart;       // x
  vec4 lampPlace[12];  // w: radius, 0 for none
  vec4 lampLight[12];
};

float Fogginess(vec3 place) {
  return clamp((distance(place, eye.xyz) - fogStart.x) / (fog.a - fogStart.x), 0.0, 1.0);
}

// Nearer than whoever stands there, close to the line from the eye to him, above his feet.
float Hides(vec3 place, vec3 feet) {
  vec3 middle = feet + vec3(0.0, 1.0, 0.0);
  vec3 way = normalize(middle - eye.xyz);
  float along = dot(place - eye.xyz, way);
  vec3 beside = place - (eye.xyz + way * along);
  float above = max(0.0, dot(beside, cameraUp.xyz));
  float aside = length(beside + cameraUp.xyz * above * 0.5);  // what ends over his head hides nothing
  vec3 flatWay = normalize(vec3(way.x, 0.0, way.z));
  float before = max(distance(middle, eye.xyz) - along, dot(feet - place, flatWay));  // also what covers only his legs
  return smoothstep(2.4, 2.0, aside) * smoothstep(0.3, 1.0, before) * smoothstep(0.2, 0.6, place.y - feet.y);
}

// Walls give way where they hide the hero, or whom he fights.
float Hiding(vec3 place) {
  return max(Hides(place, focus.xyz), Hides(place, secondFocus.xyz));
}
)";

namespace {

// Laid out like the declaration above.
struct Block {
  // Just matrices and four-component vectors, because std140 starts each of these on a 16-byte
  // boundary. A lone float or Vector3 here would shift everything after it.
  Matrix toClip, toShadow;
  Vector4 eye, focus, secondFocus, cameraRight, cameraUp, sky, ground, sun, towardsSun, rim, fog, fogStart;
  Vector4 lampPlace[SceneBlock::lampCount], lampLight[SceneBlock::lampCount];
};

Vector4 Strong(Colour colour, float strength) {
  const Colour light = colour.Linear() * strength;
  return {light.r, light.g, light.b, 1};
}
Vector4 Wide(Vector3 v, float w = 0) {
  return {v.x, v.y, v.z, w};
}

// Looks down the sun's rays at the focus. It moves in whole texels, or the edges of shadows would crawl.
Matrix ShadowView(Vector3 towardsSun, Vector3 focus) {
  // The shadow map covers a square with sides of shadowReach, so this is the width of one texel in
  // the world.
  constexpr float reach = SceneBlock::shadowReach, texel = reach / SceneBlock::shadowPixels;
  const Rotation turned = Rotation::Look(-towardsSun).Inverse();
  Vector3 centre = turned * focus;
  // Rounded after turning into the sun's axes, since the texels lie along these. Depth needs no
  // rounding: it doesn't move the edges sideways.
  centre.x = std::floor(centre.x / texel) * texel;
  centre.y = std::floor(centre.y / texel) * texel;
  // Scaling by 2 / reach maps the square around the focus to -1 to 1.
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

  // Without a second subject the offset is zero, so both focuses coincide and Hiding gives the
  // hero's value alone. Lamp slots that the loop below doesn't reach stay empty.
  Block block{.toClip = toClip,
              .toShadow = toShadow,
              .eye = Wide(camera.position),
              .focus = Wide(list.focus),
              .secondFocus = Wide(list.focus + list.toSecondFocus),
              .cameraRight = Wide(camera.rotation * right),
              .cameraUp = Wide(camera.rotation * up),
              .sky = Strong(light.sky, light.skyStrength),
              .ground = Strong(light.ground, light.groundStrength),
              .sun = Strong(light.sun, light.sunStrength),
              .towardsSun = Wide(Normalized(light.towardsSun)),
              .rim = Strong(light.rim, light.rimStrength),
              .fog = Strong(light.fog, 1),
              .fogStart = {light.fogStart}};
  // Replaces the 1 that Strong put there. With a start of 10 and an end of 30, a place 20 away is
  // half fogged. The two must differ, because the shader divides by their difference.
  block.fog.w = light.fogEnd;
  for (size_t i = 0; i < chosen.size(); ++i) {
    block.lampPlace[i] = Wide(chosen[i].position, chosen[i].radius);
    block.lampLight[i] = Strong(chosen[i].colour, chosen[i].strength);
  }
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.Id());
  // Allocating anew instead of overwriting spares the driver from waiting for draws that still
  // read the last frame's data.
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
  // One more than needed is sorted: the nearest lamp that is left out sets the distance at which
  // the others must have gone dark.
  std::partial_sort(chosen.begin(), chosen.begin() + lampCount + 1, chosen.end(), nearer);
  const float leftOut = Distance(chosen[lampCount].position, focus);
  chosen.resize(lampCount);
  // A lamp fades before it loses its slot, so swaps don't flicker. If the first one left out is 10
  // away, a lamp at 8.5 keeps its full strength, one at 9.25 has half and one at 10 none.
  for (Lamp& lamp : chosen) lamp.strength *= Clamp01((leftOut - Distance(lamp.position, focus)) / dimmingWay);
}

}  // namespace engine

#include "engine/render/drawing/EffectDrawer.h"

#include <epoxy/gl.h>

#include "engine/render/device/Upload.h"

namespace engine {

namespace {

constexpr std::string_view markVertex = R"(
layout(location = 0) in vec4 positionAndFacing;
layout(location = 1) in vec4 shapeIn;  // angle, inner and outer radius, filled
layout(location = 2) in vec4 centreIn;
layout(location = 3) in vec4 surfaceIn;
layout(location = 4) in vec4 edgeIn;
layout(location = 5) in vec4 borderIn;  // width of the edge, softness, widths of a strip
out vec2 onFloor;
flat out vec4 shape;
flat out vec4 centre;
flat out vec4 surface;
flat out vec4 edge;
flat out vec4 border;

void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
  float facing = radians(positionAndFacing.w);
  // onFloor.y points along `facing`, onFloor.x to the right of it
  onFloor = corner * (max(shapeIn.z, max(borderIn.z, borderIn.w) * 0.5) + borderIn.y);
  vec2 forward = vec2(sin(facing), cos(facing));
  vec2 ground = vec2(forward.y, -forward.x) * onFloor.x + forward * onFloor.y;
  shape = shapeIn;
  centre = centreIn;
  surface = surfaceIn;
  edge = edgeIn;
  border = borderIn;
  vec3 worldPosition = positionAndFacing.xyz + vec3(ground.x, 0.03, ground.y);
  gl_Position = toClip * vec4(worldPosition, 1.0);

  // Use the depth of a point slightly nearer to the camera, so that details on the floor can't hide a warning.
  vec4 nearer = toClip * vec4(worldPosition + normalize(eye.xyz - worldPosition) * 0.15, 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
)";

constexpr std::string_view markFragment = R"(
in vec2 onFloor;
flat in vec4 shape;  // angle, inner and outer radius, filled
flat in vec4 centre;
flat in vec4 surface;
flat in vec4 edge;
flat in vec4 border;  // width of the edge, softness, widths of a strip
out vec4 result;

// Distance to the nearest edge; negative outside.
float InsideRound(float r) {
  float inside = shape.z - r;
  if (shape.y > 0.0) inside = min(inside, r - shape.y);
  if (shape.x >= 360.0) return inside;
  float toSide = radians(shape.x * 0.5) - abs(atan(onFloor.x, onFloor.y));
  return min(inside, r * sin(clamp(toSide, -1.57, 1.57)));
}

float InsideStrip() {
  vec2 halves = border.zw * 0.5;
  float toSide = mix(halves.x, halves.y, onFloor.y / shape.z) - abs(onFloor.x);
  float slant = normalize(vec2(shape.z, halves.y - halves.x)).x;
  return min(toSide * slant, min(onFloor.y, shape.z - onFloor.y));
}

void main() {
  bool isStrip = border.z + border.w > 0.0;
  float r = isStrip ? onFloor.y : length(onFloor);
  float inside = isStrip ? InsideStrip() : InsideRound(r);
  float fraction = smoothstep(-border.y, border.y, inside);
  if (fraction <= 0.0) discard;
  float beyondFill = r - shape.z * shape.w;
  vec4 light = mix(centre, surface, r / shape.z) * (beyondFill < 0.0 ? 1.0 : 0.45);
  // Mark how far it has filled.
  if (shape.w < 1.0) light = mix(edge * 0.6, light, smoothstep(0.0, 0.1, abs(beyondFill)));
  if (border.x > 0.0) light = mix(edge, light, smoothstep(border.x - border.y, border.x + border.y, inside));
  result = light * fraction;
}
)";

// Trails can be thinner than a pixel. Without `centroid`, values would be extrapolated to the centre of the pixel, and
// the light could be thousands of times too bright.
constexpr std::string_view trailVertex = R"(
layout(location = 0) in vec4 positionAndOutwards;
layout(location = 1) in vec4 innerLight;
layout(location = 2) in vec4 outerLight;
centroid out float outwards;
centroid out vec4 inner;
centroid out vec4 outer;
void main() {
  outwards = positionAndOutwards.w;
  inner = innerLight;
  outer = outerLight;
  gl_Position = toClip * vec4(positionAndOutwards.xyz, 1.0);
}
)";

// A thin bright edge with a long fade behind it, like a blade moving fast.
constexpr std::string_view trailFragment = R"(
centroid in float outwards;
centroid in vec4 inner;
centroid in vec4 outer;
out vec4 result;
void main() {
  float fade = outwards * outwards;
  result = mix(inner, outer, fade * fade) * fade * smoothstep(0.0, 0.04, 1.0 - outwards);
}
)";

constexpr std::string_view spriteKinds = R"(
const int Disc = 0, Facet = 1, Streak = 2, Smoke = 3, Line = 4;  // as in SpriteKind
)";

constexpr std::string_view spriteVertex = R"(
layout(location = 0) in int kindIn;
layout(location = 1) in vec3 position;
layout(location = 2) in vec2 size;
layout(location = 3) in float turn;
layout(location = 4) in vec3 along;
layout(location = 5) in vec4 light;
out vec2 corner;
flat out vec4 tone;
flat out int kind;

void main() {
  corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
  kind = kindIn;
  vec3 toEye = normalize(eye.xyz - position);
  float s = sin(radians(turn)), c = cos(radians(turn));
  vec3 x = cameraRight.xyz * c - cameraUp.xyz * s;
  vec3 y = cameraRight.xyz * s + cameraUp.xyz * c;
  if (dot(along, along) > 0.0) {
    y = normalize(along);
    x = normalize(cross(y, toEye));
  }
  vec3 worldPosition = position + (x * corner.x * size.x + y * corner.y * size.y) * 0.5;
  tone = light * (1.0 - Fogginess(position));
  if (kind == Smoke) tone *= smoothstep(0.1, 0.7, distance(position, focus.xyz) / size.x);  // keep smoke off the hero
  gl_Position = toClip * vec4(worldPosition, 1.0);

  // Use the depth of a point nearer by half its width, so that a halo isn't cut off by the floor or its own object.
  vec4 nearer = toClip * vec4(worldPosition + toEye * min(size.x * 0.5, 1.0), 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
)";

constexpr std::string_view spriteFragment = R"(
in vec2 corner;
flat in vec4 tone;
flat in int kind;
out vec4 result;

void main() {
  vec2 fromCentre = abs(corner);
  float inwards = max(0.0, 1.0 - length(corner));
  float fraction = 0.0;
  if (kind == Disc) fraction = pow(inwards, 2.2);
  float within = 1.0 - fromCentre.x - fromCentre.y;
  if (kind == Facet) fraction = clamp(within / fwidth(within) + 0.5, 0.0, 1.0);
  if (kind == Streak) fraction = (1.0 - fromCentre.x * fromCentre.x) * (1.0 - fromCentre.y * fromCentre.y);
  if (kind == Smoke) fraction = pow(inwards, 1.4);
  if (kind == Line) fraction = 1.0;
  if (fraction <= 0.0) discard;
  result = tone * fraction;
}
)";

}  // namespace

static_assert(sizeof(FloorMark) == 24 * sizeof(float) && sizeof(Sprite) == 14 * sizeof(float),
              "the vertex layouts below must match these structs");

EffectDrawer::Stream::Stream(int stride, std::initializer_list<int> attributes, Per per) {
  glBindVertexArray(layout.Make());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Make());
  size_t offset = 0;
  unsigned location = 0;
  for (int floats : attributes) {
    glVertexAttribPointer(location, floats, GL_FLOAT, GL_FALSE, stride, reinterpret_cast<const void*>(offset));
    glEnableVertexAttribArray(location);
    if (per == Per::Instance) glVertexAttribDivisor(location, 1);
    offset += static_cast<size_t>(floats) * sizeof(float);
    ++location;
  }
}

template <class T>
void EffectDrawer::Stream::Fill(std::span<const T> values) {
  glBindVertexArray(layout.Id());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Id());
  Upload(GL_ARRAY_BUFFER, std::as_bytes(values), GL_STREAM_DRAW);
}

EffectDrawer::EffectDrawer()
    : markShader("mark", {SceneBlock::source, markVertex}, {markFragment}),
      trailShader("trail", {SceneBlock::source, trailVertex}, {trailFragment}),
      spriteShader("sprite", {SceneBlock::source, spriteKinds, spriteVertex}, {spriteKinds, spriteFragment}),
      marks(sizeof(FloorMark), {4, 4, 4, 4, 4, 4}, Per::Instance),
      trails(sizeof(TrailVertex), {4, 4, 4}, Per::Vertex),
      sprites(sizeof(Sprite), {1, 3, 2, 1, 3, 4}, Per::Instance) {
  // The kind is an integer. Read as a float, it would be so tiny that many graphics cards take it for 0.
  glBindVertexArray(sprites.layout.Id());
  glBindBuffer(GL_ARRAY_BUFFER, sprites.buffer.Id());
  glVertexAttribIPointer(0, 1, GL_INT, sizeof(Sprite), nullptr);
}

void EffectDrawer::Draw(const DrawList& list, const SceneBlock& scene) {
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_FALSE);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

  if (!list.marks.empty()) {
    marks.Fill(std::span(list.marks));
    markShader.Use();
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<int>(list.marks.size()));
    ++calls;
  }
  BuildTrails(list);
  if (!trailVertices.empty()) {
    trails.Fill(std::span<const TrailVertex>(trailVertices));
    trailShader.Use();
    glDrawArrays(GL_TRIANGLE_STRIP, 0, static_cast<int>(trailVertices.size()));
    ++calls;
  }
  FindVisibleSprites(list, scene.ToClip());
  if (!visibleSprites.empty()) {
    sprites.Fill(std::span<const Sprite>(visibleSprites));
    spriteShader.Use();
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<int>(visibleSprites.size()));
    ++calls;
  }
}

// Culls sprites outside the view: in a dungeon, that is most of the sparks. Smoke comes first; otherwise it would veil
// debris and sparks that are in front of it.
void EffectDrawer::FindVisibleSprites(const DrawList& list, const Matrix& toClip) {
  constexpr float margin = 3;  // allows for perspective, which enlarges sprites at the edge of the view
  visibleSprites.clear();
  const auto isVisible = [&](const Sprite& sprite) {
    const auto clip = [&](int axis) {
      const Vector3 row{toClip(axis, 0), toClip(axis, 1), toClip(axis, 2)};
      return Dot(row, sprite.position) + toClip(axis, 3);
    };
    const float reach = clip(3) + margin * std::max(sprite.size.x, sprite.size.y);
    return std::abs(clip(0)) <= reach && std::abs(clip(1)) <= reach;
  };
  for (bool isSmoke : {true, false}) {
    for (const Sprite& sprite : list.sprites) {
      if ((sprite.kind == SpriteKind::Smoke) == isSmoke && isVisible(sprite)) visibleSprites.push_back(sprite);
    }
  }
}

// Builds a single triangle strip for all trails. Repeated vertices separate one trail from the next.
void EffectDrawer::BuildTrails(const DrawList& list) {
  trailVertices.clear();
  size_t first = 0;
  for (size_t end : list.trailEnds) {
    if (first == end) continue;
    const auto addInner = [&](const TrailPoint& p) {
      trailVertices.push_back({p.inner, 0, p.innerLight, p.outerLight});
    };
    const auto addOuter = [&](const TrailPoint& p) {
      trailVertices.push_back({p.outer, 1, p.innerLight, p.outerLight});
    };
    addInner(list.trailPoints[first]);
    for (; first < end; ++first) {
      addInner(list.trailPoints[first]);
      addOuter(list.trailPoints[first]);
    }
    addOuter(list.trailPoints[end - 1]);
  }
}

}  // namespace engine

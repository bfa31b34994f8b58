#include "engine/render/drawing/EffectShaders.h"

namespace engine::effectShaders {

// Marks and sprites get the depth of a point that is slightly nearer to the camera, so that small things in front of
// them don't cut them off. A pixel's depth is its z divided by its w. So the shaders divide those of the nearer point,
// and multiply the result by the w of their own, by which it is going to be divided.

// Floor marks. Each is drawn as a square on the floor, in which the fragment shader finds out which pixels are part of
// the mark.

const std::string_view mark = R"(
struct Mark {  // as in FloorMark
  float angle;         // of a sector, in degrees; 360 for a circle or a ring
  float inner, outer;  // radii; for a strip, `outer` is its length
  float filled;        // below 1, the mark is still filling up
  vec4 centre, surface, edge;  // colours: at the start, at the end, and of the outline
  float edgeWidth, softness;
  vec2 widths;         // of a strip, at its start and at its end; 0 for all others
};
)";

const std::string_view markVertex = R"(
// The members of FloorMark in groups of four
layout(location = 0) in vec4 positionAndFacing;
layout(location = 1) in vec4 angleInnerOuterFilled;
layout(location = 2) in vec4 centre;
layout(location = 3) in vec4 surface;
layout(location = 4) in vec4 edge;
layout(location = 5) in vec4 edgeWidthSoftnessWidths;
out vec2 onFloor;  // distance from the position: x to the right, y in the direction in which the mark faces
flat out Mark mark;

void main() {
  mark = Mark(angleInnerOuterFilled.x, angleInnerOuterFilled.y, angleInnerOuterFilled.z, angleInnerOuterFilled.w,
              centre, surface, edge,
              edgeWidthSoftnessWidths.x, edgeWidthSoftnessWidths.y, edgeWidthSoftnessWidths.zw);

  // The square must contain a circle or sector with its radius, or a strip with its length and its greatest width. Soft
  // edges reach a little further.
  float reach = max(mark.outer, max(mark.widths.x, mark.widths.y) * 0.5) + mark.softness;
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
  onFloor = corner * reach;

  float facing = radians(positionAndFacing.w);
  vec2 forward = vec2(sin(facing), cos(facing));
  vec2 right = vec2(forward.y, -forward.x);
  vec2 offset = right * onFloor.x + forward * onFloor.y;
  vec3 worldPosition = positionAndFacing.xyz + vec3(offset.x, 0.03, offset.y);  // slightly above the floor
  gl_Position = toClip * vec4(worldPosition, 1.0);

  // Details on the floor must not hide a warning.
  vec4 nearer = toClip * vec4(worldPosition + normalize(eye.xyz - worldPosition) * 0.15, 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
)";

const std::string_view markFragment = R"(
in vec2 onFloor;
flat in Mark mark;
out vec4 result;

// Both functions return the distance to the nearest edge of the mark. It is negative outside.

float InsideRound(float radius) {
  float inside = mark.outer - radius;
  if (mark.inner > 0.0) inside = min(inside, radius - mark.inner);
  if (mark.angle >= 360.0) return inside;

  // A sector also has two straight sides, which start at the centre. This pixel and the nearest point of a side form a
  // right triangle with the centre:
  //
  //      side
  //       \  pixel       distance to the side = radius * sin(angleToSide)
  //        \ /
  //       centre         From 90 degrees on, the nearest point is the centre itself, and the distance is the radius.
  //
  float angleToSide = radians(mark.angle * 0.5) - abs(atan(onFloor.x, onFloor.y));
  return min(inside, radius * sin(clamp(angleToSide, -1.57, 1.57)));
}

float InsideStrip() {
  float stripLength = mark.outer;
  vec2 halfWidths = mark.widths * 0.5;  // at the start and at the end
  float toSide = mix(halfWidths.x, halfWidths.y, onFloor.y / stripLength) - abs(onFloor.x);
  // This was measured at a right angle to the strip. If its sides are slanted, the nearest point is closer.
  float slant = normalize(vec2(stripLength, halfWidths.y - halfWidths.x)).x;
  return min(toSide * slant, min(onFloor.y, stripLength - onFloor.y));
}

void main() {
  bool isStrip = mark.widths.x + mark.widths.y > 0.0;
  float fromStart = isStrip ? onFloor.y : length(onFloor);
  float inside = isStrip ? InsideStrip() : InsideRound(fromStart);
  float coverage = smoothstep(-mark.softness, mark.softness, inside);
  if (coverage <= 0.0) discard;
  vec4 light = mix(mark.centre, mark.surface, fromStart / mark.outer);

  // A mark that warns of an attack fills up from its start until the attack strikes. Beyond that, it is still pale, and
  // a line marks how far it is filled.
  const float paleness = 0.45, lineWidth = 0.1, lineBrightness = 0.6;
  float beyondFill = fromStart - mark.outer * mark.filled;
  if (beyondFill >= 0.0) light *= paleness;
  if (mark.filled < 1.0) {
    float besideLine = smoothstep(0.0, lineWidth, abs(beyondFill));
    light = mix(mark.edge * lineBrightness, light, besideLine);
  }

  // The outline
  if (mark.edgeWidth > 0.0) {
    float insideOutline = smoothstep(mark.edgeWidth - mark.softness, mark.edgeWidth + mark.softness, inside);
    light = mix(mark.edge, light, insideOutline);
  }
  result = light * coverage;
}
)";

// Trails. They can be thinner than a pixel. Without `centroid`, values would be extrapolated to the centre of the
// pixel, and the light could be thousands of times too bright.

const std::string_view trailVertex = R"(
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
const std::string_view trailFragment = R"(
centroid in float outwards;
centroid in vec4 inner;
centroid in vec4 outer;
out vec4 result;
void main() {
  float fade = outwards * outwards;
  result = mix(inner, outer, fade * fade) * fade * smoothstep(0.0, 0.04, 1.0 - outwards);
}
)";

// Sprites

const std::string_view spriteKinds = R"(
const int Disc = 0, Facet = 1, Streak = 2, Smoke = 3, Line = 4;  // as in SpriteKind
)";

const std::string_view spriteVertex = R"(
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

  // The directions of its width (x) and height (y) in the world.
  float s = sin(radians(turn)), c = cos(radians(turn));
  vec3 x = cameraRight.xyz * c - cameraUp.xyz * s;
  vec3 y = cameraRight.xyz * s + cameraUp.xyz * c;
  bool hasDirection = dot(along, along) > 0.0;
  if (hasDirection) {
    y = normalize(along);
    x = normalize(cross(y, toEye));
  }
  vec3 worldPosition = position + (x * corner.x * size.x + y * corner.y * size.y) * 0.5;
  tone = light * (1.0 - Fogginess(position));
  if (kind == Smoke) tone *= smoothstep(0.1, 0.7, distance(position, focus.xyz) / size.x);  // keep smoke off the hero
  gl_Position = toClip * vec4(worldPosition, 1.0);

  // The floor, or the object that a halo belongs to, must not cut it off.
  vec4 nearer = toClip * vec4(worldPosition + toEye * min(size.x * 0.5, 1.0), 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
)";

const std::string_view spriteFragment = R"(
in vec2 corner;
flat in vec4 tone;
flat in int kind;
out vec4 result;

void main() {
  vec2 fromCentre = abs(corner);                // 0 in the middle of the sprite, 1 at its edges
  float inwards = max(0.0, 1.0 - length(corner));  // 1 in the middle, 0 on the largest circle that fits in
  float insideDiamond = 1.0 - fromCentre.x - fromCentre.y;

  float fraction = 0.0;
  if (kind == Disc) fraction = pow(inwards, 2.2);
  if (kind == Facet) fraction = clamp(insideDiamond / fwidth(insideDiamond) + 0.5, 0.0, 1.0);  // one pixel is soft
  if (kind == Streak) fraction = (1.0 - fromCentre.x * fromCentre.x) * (1.0 - fromCentre.y * fromCentre.y);
  if (kind == Smoke) fraction = pow(inwards, 1.4);
  if (kind == Line) fraction = 1.0;
  if (fraction <= 0.0) discard;
  result = tone * fraction;
}
)";

}  // namespace engine::effectShaders

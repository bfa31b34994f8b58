/*
 * Holds the GLSL pieces from which EffectDrawer assembles its programs for floor marks, trails and
 * sprites. Shared pieces such as the depth function and the sprite kinds are placed before the
 * code that uses them. The vertex shaders find positions and prepare colours; the fragment shaders
 * work out how strongly the shape covers a pixel and pass that fraction to Blend with the colour.
 * Marks and sprites have no corner data: gl_VertexID from 0 to 3 selects the corner, and the
 * attributes advance once per instance. Attribute locations and types must match the order in
 * EffectDrawer's streams, which follows the members of the structs.
 */
#include "engine/render/drawing/EffectShaders.h"

namespace engine::effectShaders {

// Marks and sprites are drawn where they are, but with the depth of a point closer to the camera. Otherwise, small
// things in front of them would cut them off.

const std::string_view depth = R"(
vec4 ToClipWithDepthOf(vec3 closerPoint, vec3 point) {
  vec4 clip = toClip * vec4(point, 1.0);
  vec4 closer = toClip * vec4(closerPoint, 1.0);
  float depth = closer.z / closer.w;
  clip.z = depth * clip.w;  // because the graphics card divides it by w again
  return clip;
}
)";

// Floor marks

const std::string_view mark = R"(
// A circle, a ring, a sector of either, or a strip. Its start is the centre or, for a strip, one of its ends.
struct Mark {
  float angle;          // of a sector, in degrees; 360 for a circle or a ring
  float innerRadius;    // of a ring, otherwise 0
  float outerRadius;    // for a strip, this is its length
  float filled;         // from 0 to 1; see below
  vec4 startColour, endColour, outlineColour;
  float outlineWidth, softness;
  vec2 stripWidths;     // at its start and at its end; 0 if the mark isn't a strip
};
)";

// Draws a square on the floor that contains the mark, or the part of this square that is on one tile.
const std::string_view markVertex = R"(
// The members of FloorMark, in groups of four
layout(location = 0) in vec4 positionAndFacing;
layout(location = 1) in vec4 angleRadiiFilled;
layout(location = 2) in vec4 startColour;
layout(location = 3) in vec4 endColour;
layout(location = 4) in vec4 outlineColour;
layout(location = 5) in vec4 outlineWidthSoftnessStripWidths;
layout(location = 6) in vec4 tile;  // its start and its end
layout(location = 7) in vec4 tileHeights;
out vec2 onFloor;  // distance from the start: x to the right, y in the direction in which the mark faces
flat out Mark mark;

void main() {
  mark = Mark(angleRadiiFilled.x, angleRadiiFilled.y, angleRadiiFilled.z, angleRadiiFilled.w,
              DrawnEffect(startColour), DrawnEffect(endColour), DrawnEffect(outlineColour),
              outlineWidthSoftnessStripWidths.x, outlineWidthSoftnessStripWidths.y, outlineWidthSoftnessStripWidths.zw);

  float widest = max(mark.stripWidths.x, mark.stripWidths.y);
  float halfSize = length(vec2(mark.outerRadius, widest * 0.5)) + mark.softness;  // soft edges reach a little further
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
  vec2 offset = clamp(corner * halfSize, tile.xy, tile.zw);

  float facing = radians(positionAndFacing.w);
  vec2 forward = vec2(sin(facing), cos(facing));
  vec2 right = vec2(forward.y, -forward.x);
  onFloor = vec2(dot(offset, right), dot(offset, forward));
  float height = tileHeights[gl_VertexID] + 0.03;  // slightly above the floor
  vec3 worldPosition = positionAndFacing.xyz + vec3(offset.x, height, offset.y);
  vec3 towardsEye = normalize(eye.xyz - worldPosition);
  gl_Position = ToClipWithDepthOf(worldPosition + towardsEye * 0.15, worldPosition);
}
)";

// Finds out which pixels of the square are part of the mark.
const std::string_view markFragment = R"(
in vec2 onFloor;
flat in Mark mark;

// Both functions return how far inside the mark this pixel is: the distance to the nearest edge, negative outside.

float InsideRound(float radius) {
  float inside = mark.outerRadius - radius;
  if (mark.innerRadius > 0.0) inside = min(inside, radius - mark.innerRadius);
  if (mark.angle >= 360.0) return inside;

  // A sector also has two straight sides, which begin at the centre. The distance to a side is the radius times the sine
  // of the angle between them. From 90 degrees on, the nearest point of the side is the centre itself, so the distance
  // is the radius.
  float angleToSide = radians(mark.angle * 0.5) - abs(atan(onFloor.x, onFloor.y));
  return min(inside, radius * sin(clamp(angleToSide, radians(-90.0), radians(90.0))));
}

float InsideStrip() {
  float stripLength = mark.outerRadius;
  vec2 halfWidths = mark.stripWidths * 0.5;  // at the start and at the end
  float toSide = mix(halfWidths.x, halfWidths.y, onFloor.y / stripLength) - abs(onFloor.x);
  // This was measured across the strip. If its sides are slanted, their nearest point is closer.
  float slope = (halfWidths.y - halfWidths.x) / stripLength;
  toSide /= sqrt(1.0 + slope * slope);
  return min(toSide, min(onFloor.y, stripLength - onFloor.y));
}

void main() {
  bool isStrip = mark.stripWidths.x + mark.stripWidths.y > 0.0;
  float fromStart = isStrip ? onFloor.y : length(onFloor);
  float inside = isStrip ? InsideStrip() : InsideRound(fromStart);
  float coverage = smoothstep(-mark.softness, mark.softness, inside);
  if (coverage <= 0.0) discard;
  vec4 drawn = mix(mark.startColour, mark.endColour, fromStart / mark.outerRadius);

  // A mark that warns of an attack fills up from its start, and is full when the attack strikes. The rest is pale. Until
  // it is full, there is a line where the rest begins.
  float beyondFill = fromStart - mark.outerRadius * mark.filled;
  if (beyondFill >= 0.0) drawn *= 0.45;
  if (mark.filled < 1.0) {
    const float lineWidth = 0.1;
    vec4 line = mark.outlineColour * 0.6;
    drawn = mix(line, drawn, smoothstep(0.0, lineWidth, abs(beyondFill)));
  }

  if (mark.outlineWidth > 0.0) {
    float insideOutline =
        smoothstep(mark.outlineWidth - mark.softness, mark.outlineWidth + mark.softness, inside);
    drawn = mix(mark.outlineColour, drawn, insideOutline);
  }
  Blend(drawn, coverage);
}
)";

// Trails, such as that of a sword. They are brightest at their outer edge and fade inwards.
//
// A trail can be thinner than a pixel. The values at the centre of that pixel are then far outside their usual range,
// and its light could be thousands of times too bright. `centroid` takes the values at a point inside the trail
// instead.

const std::string_view trailVertex = R"(
layout(location = 0) in vec4 positionAndOutwards;
layout(location = 1) in vec4 innerLight;
layout(location = 2) in vec4 outerLight;
centroid out float outwards;  // 0 at the inner edge, 1 at the outer one
centroid out vec4 inner;
centroid out vec4 outer;
void main() {
  outwards = positionAndOutwards.w;
  inner = DrawnEffect(innerLight);
  outer = DrawnEffect(outerLight);
  gl_Position = toClip * vec4(positionAndOutwards.xyz, 1.0);
}
)";

// Both edges of a trail carry both colours, because BuildTrails copies them into the inner and the
// outer vertex. Only outwards varies across the trail, so the colours can be mixed along a curve
// here instead of evenly. Halfway across, at 0.5, the brightness is 0.25 and the outer colour has
// a share of just 0.0625. The last 4 % fade to nothing so that the outer edge isn't jagged: at
// 0.98, softEdge is 0.5 and the fraction about 0.48. The brightest place is therefore slightly
// inside the edge, near 0.96, where the fraction is about 0.92.
const std::string_view trailFragment = R"(
centroid in float outwards;
centroid in vec4 inner;
centroid in vec4 outer;
void main() {
  float brightness = outwards * outwards;
  float towardsOuter = brightness * brightness;  // most of the trail has the inner colour
  float softEdge = smoothstep(0.0, 0.04, 1.0 - outwards);
  Blend(mix(inner, outer, towardsOuter), brightness * softEdge);
}
)";

// Sprites

const std::string_view spriteKinds = R"(
const int Disc = 0, Facet = 1, Streak = 2, Smoke = 3, Mist = 4, Line = 5;  // as in SpriteKind
)";

// Spans a rectangle around the position; size is its full width and height, hence the factor 0.5.
// Without a direction it faces the camera and is rotated by turn. With one, its height follows
// along, its width is at right angles to the view, and turn has no effect. Fog and fading are
// calculated at the centre, so the whole sprite has one tone. Smoke fades by its distance from the
// focus, measured in its own widths: smoke 2 wide is invisible up to 0.2 away, half as strong at
// 0.8 and complete from 1.4. Mist becomes Smoke here, so the fragment shader needs no case for it.
const std::string_view spriteVertex = R"(
layout(location = 0) in int kindIn;
layout(location = 1) in vec3 position;
layout(location = 2) in vec2 size;
layout(location = 3) in float turn;
layout(location = 4) in vec3 along;
layout(location = 5) in vec4 light;
out vec2 corner;  // x and y from -1 to 1
flat out vec4 tone;
flat out int kind;

void main() {
  corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
  kind = kindIn == Mist ? Smoke : kindIn;  // they look the same
  vec3 towardsEye = normalize(eye.xyz - position);

  // The directions of its width (x) and height (y) in the world
  float s = sin(radians(turn)), c = cos(radians(turn));
  vec3 x = cameraRight.xyz * c - cameraUp.xyz * s;
  vec3 y = cameraRight.xyz * s + cameraUp.xyz * c;
  bool hasDirection = dot(along, along) > 0.0;
  if (hasDirection) {
    y = normalize(along);
    x = normalize(cross(y, towardsEye));
  }
  vec3 worldPosition = position + (x * corner.x * size.x + y * corner.y * size.y) * 0.5;
  float closer = min(size.x * 0.5, 1.0);  // enough for a halo not to be cut off by the object that it surrounds
  gl_Position = ToClipWithDepthOf(worldPosition + towardsEye * closer, worldPosition);

  tone = light * (1.0 - Fogginess(position));
  if (kind == Smoke) {  // must not hide the hero
    float widthsFromHero = distance(position, focus.xyz) / size.x;
    tone *= smoothstep(0.1, 0.7, widthsFromHero);
  }
  tone = DrawnEffect(tone);
}
)";

// Turns the place within the rectangle into a fraction for Blend. Discs and smoke fade towards a
// circle: at inwards = 0.5, a disc has about 0.22 and smoke about 0.38 with either formula. A
// facet is a diamond that touches the middle of each side. Dividing by fwidth measures its edge in
// pixels, so the fraction is 0.5 on the edge and reaches 0 or 1 half a pixel away at any size. A
// streak falls to 0 at all four sides, and a line fills its rectangle evenly. A kind without a
// case keeps the fraction 0 and is discarded, so a new kind needs one here.
const std::string_view spriteFragment = R"(
in vec2 corner;
flat in vec4 tone;
flat in int kind;

// How bright discs and smoke are between their edge (0) and their middle (1). The simple formulas differ by at most 2 %,
// but take a fraction of the time.
float SoftDisc(float inwards) {
  return simplifiesSprites ? inwards * inwards * (0.8 + 0.2 * inwards) : pow(inwards, 2.2);
}
float SoftSmoke(float inwards) {
  return simplifiesSprites ? inwards * (0.5 + 0.5 * inwards) : pow(inwards, 1.4);
}

void main() {
  vec2 fromCentre = abs(corner);                   // 0 in the middle of the sprite, 1 at its edges
  float inwards = max(0.0, 1.0 - length(corner));  // 1 in the middle, 0 on the largest circle that fits in
  float insideDiamond = 1.0 - fromCentre.x - fromCentre.y;

  float fraction = 0.0;
  if (kind == Disc) fraction = SoftDisc(inwards);
  if (kind == Facet) fraction = clamp(insideDiamond / fwidth(insideDiamond) + 0.5, 0.0, 1.0);  // one pixel is soft
  if (kind == Streak) fraction = (1.0 - fromCentre.x * fromCentre.x) * (1.0 - fromCentre.y * fromCentre.y);
  if (kind == Smoke) fraction = SoftSmoke(inwards);
  if (kind == Line) fraction = 1.0;
  if (fraction <= 0.0) discard;
  Blend(tone, fraction);
}
)";

}  // namespace engine::effectShaders

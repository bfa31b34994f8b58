#include "engine/render/drawing/ModelShaders.h"

#include "engine/render/drawing/SceneBlock.h"

namespace engine::modelShaders {

// Records. Each consists of rows of four floats:
//   0     the tint; its alpha is how far it replaces the colours of the model
//   1     glow, rim, transparency, unused
//   2-4   the matrix that moves the first part into the world, without its last row, which is always 0 0 0 1
//   5-7   the matrix of the second part, and so on

namespace {
constexpr int rowsBeforeParts = 2, rowsPerPart = 3;
}

int RowsPerRecord(int partCount) {
  return rowsBeforeParts + rowsPerPart * partCount;
}

void WriteRecord(const Look& look, std::span<const Matrix> partsToWorld, std::vector<Vector4>& rows) {
  rows.push_back({look.tint.r, look.tint.g, look.tint.b, look.tint.a});
  rows.push_back({look.glow, look.rim, look.transparency, 0});
  for (const Matrix& m : partsToWorld) {
    for (int row = 0; row < rowsPerPart; ++row) rows.push_back({m(row, 0), m(row, 1), m(row, 2), m(row, 3)});
  }
}

static_assert(rowsBeforeParts == 2 && rowsPerPart == 3, "the shader writes these numbers out");
const std::string_view readRecord = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 colour;
layout(location = 3) in uvec2 glowAndPart;  // the glow in steps of 1/256, and the number of the part
uniform samplerBuffer records;
uniform ivec2 batch;  // the row where its first record starts, and the number of rows in each record

// A row in the record of this copy.
vec4 RecordRow(int row) { return texelFetch(records, batch.x + gl_InstanceID * batch.y + row); }

mat4x3 PartToWorld(int part) {
  int first = 2 + part * 3;
  return transpose(mat3x4(RecordRow(first), RecordRow(first + 1), RecordRow(first + 2)));  // GLSL expects columns
}
)";

// Shadows. When an object fades out, its shadow sinks into the ground, as a wall's shadow does.

const std::string_view shadowVertex = R"(
void main() {
  vec3 worldPosition = PartToWorld(int(glowAndPart.y)) * vec4(position, 1.0);
  float transparency = RecordRow(1).z;
  vec3 firstPart = PartToWorld(0)[3];  // its position, which is on the ground
  worldPosition.y = mix(worldPosition.y, firstPart.y, transparency);
  gl_Position = toShadow * vec4(worldPosition, 1.0);
}
)";
const std::string_view shadowFragment = "void main() {}";

// Lit models. Their facets are small enough to compute the light at the corners only. Whether a point is in the shadow
// is decided for each pixel, so each corner has two colours: one in the shadow and one in the sun.

const std::string_view litVertex = R"(
out vec3 inShadowMap;
centroid out vec3 shaded;  // the colour if no sunlight arrives here
centroid out vec3 sunlit;  // the colour in full sunlight
flat out float transparency;

vec3 Linear(vec3 c) { return mix(c / 12.92, pow((c + 0.055) / 1.055, vec3(2.4)), step(0.04045, c)); }

// The direction in which a surface faces in the world. If the part is stretched along one axis, its matrix would tilt
// the normal. A normal is the cross product of two directions on the surface, so it has to be put together from the
// cross products of the axes.
vec3 ToWorldNormal(mat3 toWorld, vec3 normal) {
  vec3 x = toWorld[0], y = toWorld[1], z = toWorld[2];
  return normalize(cross(y, z) * normal.x + cross(z, x) * normal.y + cross(x, y) * normal.z);
}

vec3 Lamplight(vec3 worldPosition, vec3 facing) {
  const float wrap = 0.35;  // facets that are turned slightly away from a lamp still get some of its light
  vec3 sum = vec3(0.0);
  for (int i = 0; i < int(lampCount.x); ++i) {
    vec3 toLamp = lampPosition[i].xyz - worldPosition + facing * 0.001;  // the lamp may be exactly at the vertex
    float radius = lampPosition[i].w;
    float nearness = max(0.0, 1.0 - dot(toLamp, toLamp) / (radius * radius));
    float towardsLamp = max(0.0, (dot(facing, normalize(toLamp)) + wrap) / (1.0 + wrap));
    sum += lampLight[i].rgb * nearness * nearness * towardsLamp;
  }
  return sum;
}

// Keeps colours from burning out: weak light stays as it is, but however strong it gets, the result is below the limit.
vec3 Limited(vec3 light) {
  const float limit = 1.7;
  return limit * (1.0 - exp(-light / limit));
}

void main() {
  mat4x3 toWorld = PartToWorld(int(glowAndPart.y));
  vec3 worldPosition = toWorld * vec4(position, 1.0);
  vec3 facing = ToWorldNormal(mat3(toWorld), normal.xyz);
  gl_Position = toClip * vec4(worldPosition, 1.0);
  vec3 aboveSurface = worldPosition + facing * 0.06;  // otherwise the surface would cast a shadow on itself
  inShadowMap = (toShadow * vec4(aboveSurface, 1.0)).xyz * 0.5 + 0.5;

  vec4 tint = RecordRow(0);
  vec4 look = RecordRow(1);
  float glow = float(glowAndPart.x) / 256.0 + look.x;
  float rimStrength = look.y;
  transparency = look.z;

  // Light that falls on the surface
  float upwards = facing.y * 0.5 + 0.5;  // from 0 for a surface that faces the ground to 1 for one that faces the sky
  vec3 light = mix(ground.rgb, sky.rgb, upwards) + Lamplight(worldPosition, facing);
  vec3 sunlight = sun.rgb * max(0.0, dot(facing, towardsSun.xyz));

  // Light that is added: the glow, and a bright rim where the surface turns away from the camera. The rim is weaker on
  // surfaces that face the ground.
  vec3 surface = Linear(mix(colour.rgb, tint.rgb, tint.a));
  float turnedAway = 1.0 - max(dot(facing, normalize(eye.xyz - worldPosition)), 0.0);
  float onRim = turnedAway * turnedAway * turnedAway;  // narrow, and brightest at the very edge
  vec3 added = surface * glow + rim.rgb * rimStrength * onRim * mix(0.35, 1.0, upwards);

  const float glowThroughFog = 5.0;  // whatever glows like this isn't hidden by fog at all
  float foggy = Fogginess(worldPosition) * (1.0 - min(1.0, glow / glowThroughFog));
  shaded = mix(surface * Limited(light) + added, fog.rgb, foggy);
  sunlit = mix(surface * Limited(light + sunlight) + added, fog.rgb, foggy);
}
)";

static_assert(SceneBlock::shadowPixels == 1024, "the shader writes this number out");
const std::string_view litFragment = R"(
in vec3 inShadowMap;
centroid in vec3 shaded;
centroid in vec3 sunlit;
flat in float transparency;
out vec4 result;
uniform sampler2DShadow shadowMap;

// The fraction of the pixel that the model covers. An object that fades out is drawn into some of the pixel's four
// samples only. If it should cover 60%, that would be 2.4 samples. So it is drawn into 3 samples of some pixels and into
// 2 of the others. This pattern of 4 x 4 pixels decides which: the higher the number, the sooner a pixel gets another.
float Coverage() {
  if (transparency <= 0.0) return 1.0;
  const int pattern[16] = int[](0,  8,  2,  10,
                                12, 4,  14, 6,
                                3,  11, 1,  9,
                                15, 7,  13, 5);
  ivec2 place = ivec2(gl_FragCoord.xy) % 4;
  float roundingUp = (float(pattern[place.y * 4 + place.x]) + 0.5) / 16.0;
  float samples = (1.0 - transparency) * 4.0;
  return floor(samples + roundingUp) / 4.0;
}

// The fraction of sunlight that arrives. This is the average of four points in the shadow map, the corners of a square.
// The square is turned against the grid of the map, so that slanted edges of shadows look smooth.
float Sunlight() {
  vec3 p = inShadowMap;
  bool isOutsideMap = any(lessThan(p.xy, vec2(0.0))) || any(greaterThan(p, vec3(1.0)));
  if (isOutsideMap) return 1.0;
  p.z -= 0.0006;  // rounding errors in the map must not cast shadows
  const vec3 corner = vec3(0.4, 1.1, 0.0) / 1024.0;         // from the centre
  const vec3 nextCorner = vec3(-corner.y, corner.x, 0.0);  // a quarter turn further
  return (texture(shadowMap, p + corner) + texture(shadowMap, p - corner) +
          texture(shadowMap, p + nextCorner) + texture(shadowMap, p - nextCorner)) / 4.0;
}

void main() { result = vec4(mix(shaded, sunlit, Sunlight()), Coverage()); }
)";

}  // namespace engine::modelShaders

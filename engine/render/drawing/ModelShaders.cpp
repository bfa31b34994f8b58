#include "engine/render/drawing/ModelShaders.h"

namespace engine::modelShaders {

// The shaders use many names that other sources declare:
//
//   SceneBlock::Source   toClip, toShadow     from the world to the screen, and to the shadow map
//                        eye                  position of the camera
//                        skyLight and so on   colours of light
//                        Drawn()              what to draw for a light
//   modelInput::source   position and so on   the vertex
//                        PartToWorld()        the matrix of a part of the model
//                        ReadLook()           how this copy of the model differs from others

// Shadows. When an object fades out, its shadow sinks into the ground.

const std::string_view shadowVertex = R"(
void main() {
  vec3 worldPosition = PartToWorld(int(glowAndPart.y)) * vec4(position, 1.0);
  float groundHeight = PartToWorld(0)[3].y;  // the first part is at the foot of the object
  worldPosition.y = mix(worldPosition.y, groundHeight, ReadLook().transparency);
  gl_Position = toShadow * vec4(worldPosition, 1.0);
}
)";
const std::string_view shadowFragment = "void main() {}";

// Lit models. The vertex shader computes the light, because facets are small. But an edge of a shadow may cross a
// facet. So each vertex gets two colours, one in the sun and one in the shadow. The fragment shader mixes them for each
// pixel.

const std::string_view litVertex = R"(
out vec3 shadowMapPosition;
centroid out vec3 colourInShadow;  // without `centroid`, there could be wrong colours at the edges of a facet
centroid out vec3 colourInSun;
flat out float transparency;

// Converts an sRGB colour, so that light can be multiplied with it.
vec3 Linear(vec3 c) { return mix(c / 12.92, pow((c + 0.055) / 1.055, vec3(2.4)), step(0.04045, c)); }

// Returns the normal in the world. It has to stay perpendicular to the surface, even if the part is stretched along one
// axis. Take a surface that faces x: it contains the axes y and z. It still contains them in the world, so its normal
// is their cross product. All other normals are mixtures of x, y and z.
vec3 ToWorldNormal(mat3 toWorld, vec3 normal) {
  vec3 x = toWorld[0], y = toWorld[1], z = toWorld[2];  // the axes of the part, in the world
  return normalize(cross(y, z) * normal.x + cross(z, x) * normal.y + cross(x, y) * normal.z);
}

vec3 LightOfLamp(int i, vec3 worldPosition, vec3 facing) {
  const float wrap = 0.35;  // facets that are turned slightly away from a lamp still get some of its light
  vec3 toLamp = lampPosition[i].xyz - worldPosition + facing * 0.001;  // the lamp may be exactly at the vertex
  float radius = lampPosition[i].w;
  float nearness = max(0.0, 1.0 - dot(toLamp, toLamp) / (radius * radius));
  float towardsLamp = max(0.0, (dot(facing, normalize(toLamp)) + wrap) / (1.0 + wrap));
  return lampLight[i].rgb * nearness * nearness * towardsLamp;
}

// The light of all 24 lamps. Without a graphics card, this takes a quarter of the time if the compiler unrolls the loop,
// because it then knows where each lamp is stored. Mesa only unrolls short loops, so there are three.
vec3 Lamplight(vec3 worldPosition, vec3 facing) {
  vec3 sum = vec3(0.0);
  for (int i = 0; i < 8; ++i) sum += LightOfLamp(i, worldPosition, facing);
  for (int i = 8; i < 16; ++i) sum += LightOfLamp(i, worldPosition, facing);
  for (int i = 16; i < 24; ++i) sum += LightOfLamp(i, worldPosition, facing);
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
  shadowMapPosition = (toShadow * vec4(aboveSurface, 1.0)).xyz * 0.5 + 0.5;

  Look look = ReadLook();
  transparency = look.transparency;
  vec3 surfaceColour = Linear(mix(colour.rgb, look.tint.rgb, look.tint.a));

  // The light that falls on the surface
  float upwards = facing.y * 0.5 + 0.5;  // from 0 for a surface that faces the ground to 1 for one that faces the sky
  vec3 lightInShadow = mix(groundLight.rgb, skyLight.rgb, upwards) + Lamplight(worldPosition, facing);
  vec3 lightInSun = lightInShadow + sunLight.rgb * max(0.0, dot(facing, towardsSun.xyz));

  // The rim light is a bright outline, where the surface turns away from the camera. It is weaker on surfaces that face
  // the ground.
  float turnedAway = 1.0 - max(dot(facing, normalize(eye.xyz - worldPosition)), 0.0);
  float edge = turnedAway * turnedAway * turnedAway;  // narrow, and brightest at the very edge
  vec3 rim = rimLight.rgb * look.rim * edge * mix(0.35, 1.0, upwards);

  // A part of the model may glow, and so may the whole model. The stronger the glow, the less it is hidden by fog.
  float glow = float(glowAndPart.x) / 256.0 + look.glow;
  const float glowThroughFog = 5.0;  // a glow of this strength isn't hidden at all
  float foggy = Fogginess(worldPosition) * (1.0 - min(1.0, glow / glowThroughFog));

  vec3 added = surfaceColour * glow + rim;
  colourInShadow = Drawn(mix(surfaceColour * Limited(lightInShadow) + added, fog.rgb, foggy));
  colourInSun = Drawn(mix(surfaceColour * Limited(lightInSun) + added, fog.rgb, foggy));
}
)";

const std::string_view litFragment = R"(
in vec3 shadowMapPosition;
centroid in vec3 colourInShadow;
centroid in vec3 colourInSun;
flat in float transparency;
out vec4 result;
uniform sampler2DShadow shadowMap;

// Returns the fraction of sunlight that arrives: the average of four points in the shadow map, which are the corners of
// a square. The square is turned against the grid of the map, so that slanted edges of shadows look smooth.
float SunFraction() {
  vec3 p = shadowMapPosition;
  bool isOutsideMap = p != clamp(p, 0.0, 1.0);
  if (isOutsideMap) return 1.0;
  p.z -= 0.0006 * (1024.0 / shadowPixels);  // rounding errors in the map must not cast shadows
  if (!hasSmoothShadows) return texture(shadowMap, p);
  const vec3 corner = vec3(0.4, 1.1, 0.0) / shadowPixels;  // from the centre; a bit more than a texel away
  const vec3 nextCorner = vec3(-corner.y, corner.x, 0.0);  // a quarter turn further
  return (texture(shadowMap, p + corner) + texture(shadowMap, p - corner) +
          texture(shadowMap, p + nextCorner) + texture(shadowMap, p - nextCorner)) / 4.0;
}

// Returns the alpha value, which is less than 1 while an object fades out. With multisampling, it isn't used for
// blending. Instead, a pixel consists of four samples, and alpha is the fraction of them that the object is drawn into
// ("alpha to coverage"). So it has to be a multiple of 1/4. Ordered dithering hides that: an object that should cover
// 60%, or 2.4 samples, covers 3 samples in 40% of the pixels, and 2 in the others.
float Alpha() {
  if (transparency <= 0.0 || !isMultisampled) return 1.0 - transparency;
  const int bayerMatrix[16] = int[](0,  8,  2,  10,
                                    12, 4,  14, 6,
                                    3,  11, 1,  9,
                                    15, 7,  13, 5);
  ivec2 cell = ivec2(gl_FragCoord.xy) % 4;
  float threshold = (float(bayerMatrix[cell.y * 4 + cell.x]) + 0.5) / 16.0;  // evenly distributed between 0 and 1
  float samples = (1.0 - transparency) * 4.0;
  return floor(samples + threshold) / 4.0;
}

void main() { result = vec4(mix(colourInShadow, colourInSun, SunFraction()), Alpha()); }
)";

// The fog fills what no model covers: a triangle that is larger than the screen and as far away as possible.

const std::string_view fogVertex = R"(
flat out vec3 drawnFog;
void main() {
  const vec2 corners[3] = vec2[](vec2(-1.0, -1.0), vec2(-1.0, 3.0), vec2(3.0, -1.0));
  gl_Position = vec4(corners[gl_VertexID], 1.0, 1.0);
  drawnFog = Drawn(fog.rgb);
}
)";
const std::string_view fogFragment = R"(
flat in vec3 drawnFog;
out vec4 result;
void main() { result = vec4(drawnFog, 1.0); }
)";

}  // namespace engine::modelShaders

/*
 * Holds GLSL text for other shaders to take in: one part converts between light and drawn colours,
 * the other blends effects. With isHdr set, the conversions return their input unchanged.
 * Otherwise Drawn applies exposure, saturation, the film curve and gamma, and LightOf goes back
 * through the same steps. The colour of an effect passes through DrawnEffect first, and Blend then
 * writes it to the two outputs.
 */
#include "engine/render/drawing/ToneMapping.h"

namespace engine::toneMapping {

const std::string_view source = R"(
const vec3 gamma = vec3(2.2);

// Compresses any brightness into a range from 0 to just above 1. This is a common approximation of how film reacts to
// light.
vec3 ToneCurve(vec3 x) { return x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14); }

// Solves y = ToneCurve(x), which is a quadratic equation: a * x * x - b * x - 0.14 * y = 0.
float InverseToneCurve(float y) {
  float a = 2.51 - 2.43 * y, b = 0.59 * y - 0.03;
  return (b + sqrt(b * b + 4.0 * a * 0.14 * y)) / (2.0 * a);
}

// Makes colours stronger, or paler, by moving them away from the grey of the same brightness, or towards it.
const float saturation = 1.08;
vec3 Saturated(vec3 c, float factor) {
  float grey = dot(c, vec3(0.2126, 0.7152, 0.0722));
  return max(vec3(0.0), mix(vec3(grey), c, factor));
}

// Returns the colour on the screen, before gamma correction.
vec3 ToneMapped(vec3 light) {
  vec3 c = Saturated(light * exposure, saturation);

  // If each channel follows the curve on its own, orange turns yellow. If all of them are scaled like the brightest,
  // they keep their hue, but very bright things never look white. This is in between.
  float brightest = max(c.r, max(c.g, c.b));
  vec3 eachOnItsOwn = ToneCurve(c);
  vec3 likeBrightest = c * (ToneCurve(vec3(brightest)).r / max(brightest, 0.0001));
  return min(vec3(1.0), mix(eachOnItsOwn, likeBrightest, 0.7));
}

vec3 Drawn(vec3 light) { return isHdr ? light : pow(ToneMapped(light), 1.0 / gamma); }

vec3 LightOf(vec3 drawn) {
  if (isHdr) return drawn;
  vec3 c = pow(drawn, gamma);
  float brightest = min(max(c.r, max(c.g, c.b)), 0.94);  // white could stand for any brightness
  vec3 light = c * (InverseToneCurve(brightest) / max(brightest, 0.0001));
  light = Saturated(light, 1.0 / saturation) / exposure;

  // So far, all channels were scaled like the brightest. But ToneMapped makes the others brighter than that. Darken them
  // until they fit; two rounds are enough.
  for (int i = 0; i < 2; ++i) light *= min(vec3(1.0), c / max(ToneMapped(light), 0.0001));
  return light;
}

// The alpha of an effect is how much it hides of what is behind; 0 only adds light. Without HDR, how much brighter that
// looks depends on what is behind. So this is only exact in front of a surface of medium brightness: it solves the
// formula in Blend for `added`.
vec4 DrawnEffect(vec4 light) {
  if (isHdr) return light;
  float visible = 1.0 - light.a;  // fraction of what is behind
  vec3 medium = vec3(0.05);
  vec3 before = Drawn(medium) * visible, after = Drawn(light.rgb + medium * visible);
  return vec4((after - before) / (1.0 - before), light.a);
}
)";

// Also needs isHdr declared ahead of it. Both outputs share location 0, so `hidden` can weigh what
// is behind for each channel. For example, half of an effect drawn as 0.5 with alpha 0 starts as
// 0.25, is raised by the factor 1.35 to about 0.34, and hides the same 0.34 of what is behind. At
// fraction 1 the factor is 1, so the full effect keeps its colour.
const std::string_view blending = R"(
layout(location = 0, index = 0) out vec4 added;
layout(location = 0, index = 1) out vec4 hidden;  // the fraction of what is behind that disappears, for each channel

// Draws a fraction of an effect, for example at its soft edge.
void Blend(vec4 drawn, float fraction) {
  added = drawn * fraction;
  hidden = vec4(added.a);
  if (isHdr) return;

  // Half of a strong light looks nearly as bright as all of it. The factor was found by comparing images.
  added.rgb *= 1.0 + 1.4 * drawn.rgb * (1.0 - fraction);

  // On the screen, no colour is brighter than 1. So added light has to hide as much of what is behind, or fires would
  // burn out to white.
  vec3 visible = (1.0 - added.a) * (1.0 - added.rgb);
  hidden.rgb = 1.0 - visible;
}
)";

}  // namespace engine::toneMapping

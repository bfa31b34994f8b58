/*
 * Mixes two scene lights member by member, so that one look can change gradually into another.
 */
#include "engine/render/drawing/SceneLight.h"

namespace engine {

SceneLight Blend(const SceneLight& from, const SceneLight& to, float fraction) {
  const auto mix = [&](auto member) { return Lerp(from.*member, to.*member, fraction); };
  // Bloom is a switch and can't be mixed, so it takes the value of `to` at once, even at fraction
  // 0. A member left out here would fall back to its default in SceneLight.
  return {.sky = mix(&SceneLight::sky),
          .skyStrength = mix(&SceneLight::skyStrength),
          .ground = mix(&SceneLight::ground),
          .groundStrength = mix(&SceneLight::groundStrength),
          .towardsSun = mix(&SceneLight::towardsSun),
          .sun = mix(&SceneLight::sun),
          .sunStrength = mix(&SceneLight::sunStrength),
          .rim = mix(&SceneLight::rim),
          .rimStrength = mix(&SceneLight::rimStrength),
          .fog = mix(&SceneLight::fog),
          .fogStart = mix(&SceneLight::fogStart),
          .fogEnd = mix(&SceneLight::fogEnd),
          .exposure = mix(&SceneLight::exposure),
          .vignette = mix(&SceneLight::vignette),
          .bloom = to.bloom};
}

}  // namespace engine

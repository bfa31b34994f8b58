#include "engine/render/components/SceneLightView.h"

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr float easeSeconds = 0.5f;

struct Lights {
  std::vector<SceneLightView*> enabled;
  SceneLight previousLight;          // what was shown when the active light changed
  double changeTime = -easeSeconds;  // time of that change; at first, nothing is left to ease
};
PerWorld<Lights> lights;

// Starts easing from the light that is shown now, if there is one.
void StartEasing() {
  if (lights->enabled.empty()) return;
  lights->previousLight = SceneLightView::Current();
  lights->changeTime = Time::Now();
}

}  // namespace

void SceneLightView::Describe(Description<SceneLightView>& d) {
  FIELDS(order, sky, skyStrength, ground, groundStrength, towardsSun, sun, sunStrength, rim, rimStrength, fog, fogStart,
         fogEnd, exposure, vignette, bloom);
}

void SceneLightView::OnEnable() {
  StartEasing();
  auto& enabled = lights->enabled;
  enabled.insert(std::ranges::upper_bound(enabled, order, {}, &SceneLightView::order), this);
}

void SceneLightView::OnDisable() {
  StartEasing();
  std::erase(lights->enabled, this);
}

SceneLight SceneLightView::Current() {
  if (lights->enabled.empty()) return lights->previousLight;
  const auto fraction = static_cast<float>((Time::Now() - lights->changeTime) / easeSeconds);
  return Blend(lights->previousLight, *lights->enabled.back(), Clamp01(fraction));
}

}  // namespace engine

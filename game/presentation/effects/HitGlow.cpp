#include "game/presentation/effects/HitGlow.h"

#include "engine/core/Time.h"
#include "engine/render/seen/ModelView.h"
#include "engine/scene/Object.h"

namespace presentation {

namespace {
constexpr float strength = 0.6f, seconds = 0.07f;
}

void HitGlow::On(engine::Object& body) {
  HitGlow* known = body.Get<HitGlow>();
  (known ? *known : body.Add<HitGlow>()).Begin();
}

void HitGlow::Begin() {
  ends = engine::Time::Now() + seconds;
  if (!parts.empty()) return;
  for (engine::ModelView* model : Owner().AllBelow<engine::ModelView>()) {
    parts.push_back({model, model->glow});
    model->glow += strength;
  }
}

void HitGlow::OnUpdate() {
  if (!parts.empty() && engine::Time::Now() >= ends) End();
}

void HitGlow::End() {
  for (const Part& part : parts) {
    if (part.model) part.model->glow = part.glow;
  }
  parts.clear();
}

}  // namespace presentation

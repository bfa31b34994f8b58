/*
 * Raises the glow of a body's models for a moment, then restores the values saved in `parts`,
 * which is empty while nothing glows.
 */
#include "game/presentation/effects/HitGlow.h"

#include "engine/core/Time.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Object.h"

namespace presentation {

namespace {
constexpr float strength = 0.6f, seconds = 0.07f;
}

void HitGlow::StartOn(engine::Object& body) {
  HitGlow* glow = body.Get<HitGlow>();
  if (!glow) glow = &body.Add<HitGlow>();
  glow->Begin();
}

void HitGlow::Begin() {
  endTime = engine::Time::Now() + seconds;
  // Another hit only extends the time. Saving again would take the raised glow for the original:
  // 0.3 becomes 0.9, and would then stay there.
  if (!parts.empty()) return;
  for (engine::ModelView* model : Owner().AllInSubtree<engine::ModelView>()) {
    parts.push_back({model, model->glow});
    model->glow += strength;
  }
}

void HitGlow::OnUpdate() {
  if (!parts.empty() && engine::Time::Now() >= endTime) End();
}

void HitGlow::End() {
  for (const Part& part : parts) {
    // A model may have gone since the hit.
    if (part.model) part.model->glow = part.glow;
  }
  parts.clear();
}

}  // namespace presentation

/*
 * Puts damage numbers on the screen over a place in the world. ShowDamage takes a label from the
 * pool, places it through the main camera and starts it; spawnedLabels remembers the running ones
 * so that OnDisable can return them.
 */
#include "game/ui/screens/ingame/DamagePopupCanvas.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/render/CameraView.h"
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"
#include "game/app/App.h"
#include "game/assets/ResourceManager.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

using engine::Vector3;

namespace {

constexpr int ANIMATIONS_COUNT = 6;

float ScaleAt(float depth) {
  constexpr float usualDepth = 14.5f;  // of the hero: numbers there have their full size
  // The clamp keeps the factor above zero. Depth 14.5 gives 0.73 and so scale 1; 5 or nearer gives
  // about 1.26, 50 or farther about 0.03.
  const auto factor = [](float z) { return (51 - std::clamp(z, 5.0f, 50.0f)) / 50; };
  return factor(depth) / factor(usualDepth);
}

}  // namespace

void DamagePopupCanvas::ShowDamage(Vector3 position, float damage, config::DamageType look, bool isCrit) {
  if (!Running() || !engine::CameraView::Main()) return;
  auto* label =
      app::App::Service<assets::ResourceManager>().GetFromPool<DamageLabel>("Prefabs/UI/Poolable/DamageLabel");
  if (!label) return;
  // Labels return to the pool by themselves, so finished ones are dropped here, or the list would
  // keep growing.
  std::erase_if(spawnedLabels, [](const auto& one) { return !one || !one->Running(); });
  spawnedLabels.push_back(label);

  // Rounding comes first, so a hit of 0.4 counts as a miss rather than showing 0.
  const float value = std::nearbyint(damage);
  std::string text =
      value > 0 ? presentation::NumberFormatter::Format(value) : engine::Translate("uilabel_damagelabel_miss");
  if (isCrit) text += "!";
  // Must come before Init, which at once draws the label relative to its place.
  Place(*label, position);
  label->Init(text, look, counter++ % ANIMATIONS_COUNT, isCrit);
}

void DamagePopupCanvas::Place(DamageLabel& label, Vector3 position) const {
  constexpr Vector3 offset{0, 0.8f, 0};
  const Vector3 seen = engine::CameraView::Main()->View().WorldToViewport(position + offset);
  const engine::Rect& screen = Owner().Need<engine::Element>().Local();
  label.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  label.Owner().SetScale(ScaleAt(seen.z));
  // The viewport runs from 0 to 1, while places count from the centre: 0.75 on a width of 1000
  // becomes 250.
  label.SetPlace({(seen.x - 0.5f) * screen.width, (seen.y - 0.5f) * screen.height});
}

void DamagePopupCanvas::OnDisable() {
  // The list is emptied before the labels go back, so nothing called on the way can change what is
  // being looped over.
  for (const auto& label : std::exchange(spawnedLabels, {})) {
    if (label && label->Running()) label->ReturnToPool();
  }
}

}  // namespace ui

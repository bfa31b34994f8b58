#include "game/ui/screens/hud/DamagePopupCanvas.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Localisation.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/combat/CreatureStats.h"
#include "game/combat/ITargetable.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

using config::DamageType;
using engine::Vector3;

namespace {

// Numbers shrink evenly with the distance from the camera.
float ScaleAt(float depth) {
  constexpr float usualDepth = 14.5f;  // of the hero; numbers have their normal size there
  constexpr float nearest = 5, farthest = 50, vanishing = 51;
  return (vanishing - std::clamp(depth, nearest, farthest)) / (vanishing - usualDepth);
}

std::string TextOf(float damage, bool isCrit) {
  const float value = std::nearbyint(damage);
  const std::string text =
      value > 0 ? presentation::NumberFormatter::Format(value) : engine::Translate("uilabel_damagelabel_miss");
  return isCrit ? text + "!" : text;
}

}  // namespace

void DamagePopupCanvas::ShowDamage(const combat::ITargetable& target, const combat::Hit& hit) {
  const bool isPhysicalCrit = hit.isCrit && hit.damageType == DamageType::Physical;
  Show(target, TextOf(hit.damage, hit.isCrit), isPhysicalCrit ? DamageType::Critical : hit.damageType, hit.isCrit);
}

// As large and golden as a critical hit.
void DamagePopupCanvas::ShowWords(const combat::ITargetable& target, const std::string& text) {
  constexpr bool isCrit = true;
  Show(target, text, DamageType::Critical, isCrit);
}

void DamagePopupCanvas::Show(const combat::ITargetable& target, const std::string& text, DamageType type, bool isCrit) {
  if (!Running() || !engine::CameraView::Main()) return;
  auto* label = app::App::Service<assets::Templates>().GetFromPool<DamageLabel>("Prefabs/UI/Poolable/DamageLabel");
  if (!label) return;
  std::erase_if(spawnedLabels, [](const auto& old) { return !old || !old->Running(); });
  Place(*label, target.Position());
  label->Init(text, type, nextDirection, isCrit);
  nextDirection = (nextDirection + 1) % DamageLabel::directionCount;
  MoveToFreeSpace(*label);
  spawnedLabels.emplace_back(*label);
}

void DamagePopupCanvas::Place(DamageLabel& label, Vector3 position) const {
  constexpr Vector3 offset{0, 0.8f, 0};
  const Vector3 viewportPosition = engine::CameraView::Main()->View().WorldToViewport(position + offset);
  const engine::Rect& screen = Owner().Need<engine::Element>().Local();
  label.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  label.Owner().SetScale(ScaleAt(viewportPosition.z));
  constexpr float topBars = 150;  // numbers rise, and mustn't end behind the bars at the top
  label.SetPosition({(viewportPosition.x - 0.5f) * screen.width,
                     std::min((viewportPosition.y - 0.5f) * screen.height, screen.height / 2 - topBars)});
}

// A single attack can bring several numbers, such as a critical hit and fire damage. Moves the new one up or down until
// all can be read.
void DamagePopupCanvas::MoveToFreeSpace(DamageLabel& label) const {
  constexpr float step = 8;
  constexpr int maxSteps = 24;
  const auto isCovered = [&label](const auto& older) { return label.Covers(*older); };
  for (int i = 1; i <= maxSteps && std::ranges::any_of(spawnedLabels, isCovered); ++i)
    label.MoveUp(step * static_cast<float>(i % 2 == 0 ? i : -i));  // to 8 below, 8 above, 16 below...
}

void DamagePopupCanvas::OnDisable() {
  for (const auto& label : std::exchange(spawnedLabels, {})) {
    if (label && label->Running()) label->ReturnToPool();
  }
}

}  // namespace ui

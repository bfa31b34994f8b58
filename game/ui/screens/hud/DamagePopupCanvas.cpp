#include "game/ui/screens/hud/DamagePopupCanvas.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/combat/ITargetable.h"
#include "game/presentation/texts/NumberFormatter.h"

namespace ui {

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

void DamagePopupCanvas::ShowDamage(const combat::ITargetable& target, float damage, config::DamageType type,
                                   bool isCrit) {
  if (Shown* growing = damage > 0 ? FindGrowing(target, type, isCrit) : nullptr) {
    growing->damage += damage;
    return growing->label->SetText(TextOf(growing->damage, isCrit));
  }
  Show(target, TextOf(damage, isCrit), {.type = type, .isCrit = isCrit, .damage = damage});
}

// As large and golden as a critical hit.
void DamagePopupCanvas::ShowWords(const combat::ITargetable& target, const std::string& text) {
  Show(target, text, {.type = config::DamageType::Critical, .isCrit = true});
}

void DamagePopupCanvas::Show(const combat::ITargetable& target, const std::string& text, Shown shown) {
  if (!Running() || !engine::CameraView::Main()) return;
  auto* label = app::App::Service<assets::Templates>().GetFromPool<DamageLabel>("Prefabs/UI/Poolable/DamageLabel");
  if (!label) return;
  std::erase_if(spawnedLabels, [](const Shown& old) { return !old.label || !old.label->Running(); });
  Place(*label, target.Position());
  label->Init(text, shown.type, nextDirection, shown.isCrit);
  nextDirection = (nextDirection + 1) % DamageLabel::directionCount;
  MoveToFreeSpace(*label);
  shown.label = label;
  shown.target = &target;
  shown.shownAt = engine::Time::Now();
  spawnedLabels.push_back(shown);
}

// Finds a number that only just appeared above the same target, so that the damage can be added to it. Once it has
// risen, later hits get a number of their own below it.
DamagePopupCanvas::Shown* DamagePopupCanvas::FindGrowing(const combat::ITargetable& target, config::DamageType type,
                                                         bool isCrit) {
  constexpr double growTime = 0.35;  // seconds; leaves enough to read the sum before it fades
  const auto found = std::ranges::find_if(spawnedLabels, [&](const Shown& shown) {
    return shown.label && shown.label->Running() && shown.target == &target && shown.type == type &&
           shown.isCrit == isCrit && shown.damage > 0 && engine::Time::Now() - shown.shownAt < growTime;
  });
  return found == spawnedLabels.end() ? nullptr : &*found;
}

void DamagePopupCanvas::Place(DamageLabel& label, Vector3 position) const {
  constexpr Vector3 offset{0, 0.8f, 0};
  const Vector3 viewportPosition = engine::CameraView::Main()->View().WorldToViewport(position + offset);
  const engine::Rect& screen = Owner().Need<engine::Element>().Local();
  label.Owner().SetParent(&Owner(), engine::Object::Keep::Local);
  label.Owner().SetScale(ScaleAt(viewportPosition.z));
  label.SetPosition({(viewportPosition.x - 0.5f) * screen.width, (viewportPosition.y - 0.5f) * screen.height});
}

// A single attack can bring several numbers, such as a critical hit and fire damage. Moves the new one up or down until
// all can be read.
void DamagePopupCanvas::MoveToFreeSpace(DamageLabel& label) const {
  constexpr float step = 8;
  constexpr int maxSteps = 24;
  const auto isCovered = [&label](const Shown& shown) { return label.Covers(*shown.label); };
  for (int i = 1; i <= maxSteps && std::ranges::any_of(spawnedLabels, isCovered); ++i)
    label.MoveUp(step * static_cast<float>(i % 2 == 0 ? i : -i));  // to 8 below, 8 above, 16 below...
}

void DamagePopupCanvas::OnDisable() {
  for (const Shown& shown : std::exchange(spawnedLabels, {})) {
    if (shown.label && shown.label->Running()) shown.label->ReturnToPool();
  }
}

}  // namespace ui

/*
 * Animates a damage number from its start to its return to the pool. Init sets the look, the drift
 * and the start time, and OnUpdate then derives position, size and alpha from the age alone. Since
 * the path is a function of time, Covers can compare where two numbers will be later. Set the
 * position before Init, and move the number up afterwards if it would cover another.
 */
#include "game/ui/screens/hud/DamageLabel.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "engine/ui/Label.h"

namespace ui {

using config::DamageType;
using engine::Colour;
using engine::Vector2;

namespace {

constexpr float duration = 0.7f, fading = 0.25f;
constexpr float rise = 46;

Colour ColourOf(DamageType type) {
  switch (type) {
    case DamageType::Fire:
      return Colour::FromHex("#FF8A1E");
    case DamageType::Water:
      return Colour::FromHex("#4FB0FF");
    case DamageType::Earth:
      return Colour::FromHex("#8FBF3A");
    case DamageType::Air:
      return Colour::FromHex("#B9D6F2");
    case DamageType::Critical:
      return Colour::FromHex("#FFD25A");
    default:
      return engine::colours::white;
  }
}

}  // namespace

void DamageLabel::OnCreate() {
  label = Owner().GetInSubtree<engine::Label>();
}

void DamageLabel::Init(std::string_view text, DamageType type, int direction, bool isCritical) {
  constexpr float criticalSize = 38, usualSize = 24;
  label->SetText(text);
  label->SetTint(ColourOf(type));
  const float size = isCritical ? criticalSize : usualSize;
  label->SetFontSize(size);
  // Direction 5 gives column 1 and row 1, so a usual number drifts by 22 and 56. Direction 0 gives
  // -22 and 46.
  const float column = static_cast<float>(direction % 3 - 1), row = static_cast<float>(direction / 3);
  const Vector2 usualDrift{22 * column, 10 * row + rise};
  drift = usualDrift * (size / usualSize);  // larger text needs more room
  isShivering = isCritical;
  spawnedTime = engine::Time::Now();
  // Applies the values at once, so that a reused label doesn't show its old place and size.
  OnUpdate();
}

void DamageLabel::MoveUp(float distance) {
  position.y += distance;
  OnUpdate();
}

float DamageLabel::Age() const {
  return static_cast<float>(engine::Time::Now() - spawnedTime);
}

Vector2 DamageLabel::PositionAt(float age) const {
  // Starts fast and slows down: at half the duration, the number has covered 0.75 of its drift.
  const float remaining = 1 - std::min(1.0f, age / duration);
  return position + drift * (1 - remaining * remaining);
}

engine::Rect DamageLabel::AreaIn(float seconds) const {
  const float scale = Owner().LocalScale().x;
  engine::Rect area{0, 0, label->ContentSize().x * scale, label->FontSize() * scale};
  // Leaves out the shiver, which moves the text by at most 3 units.
  area.SetCentre(PositionAt(Age() + seconds));
  return area;
}

// Large numbers rise faster and could pass through others, so it checks several moments.
bool DamageLabel::Covers(const DamageLabel& older) const {
  constexpr int steps = 3;
  // Looks ahead until the older number is half faded, at 0.575 seconds. If its age is 0.275, the
  // checks are at 0, 0.1, 0.2 and 0.3 seconds from now.
  const float untilFaded = std::max(0.0f, duration - fading / 2 - older.Age());
  for (int i = 0; i <= steps; ++i) {
    const float seconds = untilFaded * static_cast<float>(i) / steps;
    if (AreaIn(seconds).Overlaps(older.AreaIn(seconds))) return true;
  }
  return false;
}

void DamageLabel::OnUpdate() {
  constexpr float popDuration = 0.12f, popScale = 0.25f, shiverDuration = 0.3f, shiverDistance = 3;
  const float age = Age();
  if (age >= duration) return ReturnToPool();
  Vector2 drifted = PositionAt(age);
  if (isShivering && age < shiverDuration) drifted.x += shiverDistance * std::sin(age * 90);
  auto& element = Owner().Need<engine::Element>();
  element.SetPosition(drifted);
  // Starts at 1.25 times the size and shrinks to normal within 0.12 seconds.
  label->Owner().SetScale(1 + popScale * std::max(0.0f, 1 - age / popDuration));
  // Stays opaque until 0.45 seconds, then fades to 0 at the end of the duration.
  label->SetAlpha(std::min(1.0f, (duration - age) / fading));
}

}  // namespace ui

/*
 * Animates one floating damage number from a pool. Init sets text, colour, size and direction, and
 * OnUpdate derives everything else from the time since then, until the label returns to its pool.
 * The place it starts from must be set before Init, which already draws the first frame.
 */
#include "game/ui/screens/ingame/DamageLabel.h"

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
  label = Owner().GetBelow<engine::Label>();
}

void DamageLabel::Init(std::string_view text, DamageType look, int blend, bool shivers) {
  constexpr float criticalSize = 38, usualSize = 24;
  label->SetText(text);
  label->SetTint(ColourOf(look));
  const float size = shivers ? criticalSize : usualSize;
  label->SetFontSize(size);
  // Blend spreads labels over three columns and two heights: 5 gives (22, 56), or about (35, 89)
  // at the critical size.
  const Vector2 usualDrift{static_cast<float>(blend % 3 - 1) * 22, static_cast<float>(blend / 3) * 10 + rise};
  drift = usualDrift * (size / usualSize);  // larger text needs more room
  isShivering = shivers;
  spawnedTime = engine::Time::Now();
  // Overwrites the position, scale and alpha that a pooled label still has from its last use.
  OnUpdate();
}

void DamageLabel::SetText(std::string_view text) {
  label->SetText(text);
}

void DamageLabel::OnUpdate() {
  constexpr float popping = 0.12f, popped = 0.25f, shivering = 0.3f, shiver = 3;
  const auto t = static_cast<float>(engine::Time::Now() - spawnedTime);
  if (t >= duration) return ReturnToPool();
  const float left = 1 - t / duration;
  // Fast at first, then slowing: halfway through the time, three quarters of the way are done.
  const float way = 1 - left * left;
  Vector2 now = place + drift * way;
  if (isShivering && t < shivering) now.x += shiver * std::sin(t * 90);
  auto& element = Owner().Need<engine::Element>();
  element.SetPlace(now);
  // Starts at 1.25 and is back to 1 after 0.12 s. This scales the text's object; the canvas scales
  // the label's owner by depth.
  label->Owner().SetScale(1 + popped * std::max(0.0f, 1 - t / popping));
  // Opaque until 0.45 s, half faded at 0.575 s.
  label->SetAlpha(std::min(1.0f, (duration - t) / fading));
}

}  // namespace ui

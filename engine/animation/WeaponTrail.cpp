/*
 * Draws fading light behind a weapon and keeps successive swings apart while older ones still
 * fade. OnLateUpdate detects a change of model or clip or a restart, gets the path from TrailOf
 * and lets AddPath put points in world space into a ring buffer. Each point carries its time, its
 * tint and whether it begins a swing, so Draw needs nothing but the buffer and the component's
 * settings.
 */
#include "engine/animation/WeaponTrail.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

void WeaponTrail::Describe(Description<WeaponTrail>& d) {
  FIELDS(weapon, borders, forwardOffset, life, inner, outer, strength);
}

void WeaponTrail::OnStart() {
  animator = Owner().GetInAncestors<Animator>();
  view = Owner().Need<ModelView>();
}

void WeaponTrail::OnDisable() {
  count = 0;
  // Makes a clip that plays after the component is enabled again count as a new one, so the old
  // progress is dropped.
  clip = nullptr;
}

void WeaponTrail::OnLateUpdate() {
  const float now = animator->Progress();
  const bool isOtherModel = view->CurrentModel() != model, isOtherClip = animator->CurrentClip() != clip;
  // A clip that is played again is still the same clip; only the falling progress gives it away.
  const bool hasRestarted = now < lastProgress;
  // The trails are stored by clip alone but belong to one model. They must be cleared before
  // TrailOf looks one up.
  if (isOtherModel) trails.clear();
  if (isOtherModel || isOtherClip || hasRestarted) {
    model = view->CurrentModel();
    clip = animator->CurrentClip();
    trail = clip && model ? &TrailOf(*clip) : nullptr;
    lastProgress = 0;
  }

  // Must run before the two assignments below, as AddPath interpolates from the last update to
  // this one.
  if (trail && trail->IsShownBetween(lastProgress, now)) AddPath(now);
  lastProgress = now;
  lastTransform = Owner().ToWorld();
}

const TrailInfo& WeaponTrail::TrailOf(const Clip& played) {
  const auto known = trails.find(&played);
  // Looks first, because constructing a TrailInfo poses the model many times.
  if (known != trails.end()) return known->second;
  return trails.emplace(&played, TrailInfo(played, *model, *this)).first->second;
}

// Adds the path of the blade since the last frame. Older points stay where they are, wherever the body moves.
void WeaponTrail::AddPath(float until) {
  constexpr float pointsPerSecond = 300;
  // If the trail starts at .3 and updates come at .25, .35 and .4, only the one at .35 begins a
  // swing.
  const bool isNewSwing = lastProgress <= trail->timeStart;  // the trail wasn't visible at the last update
  const Matrix& now = Owner().ToWorld();
  const float steps = std::ceil(Time::Delta() * pointsPerSecond);
  for (float i = 1; i <= steps; ++i) {
    const float fraction = i / steps;
    const auto [innermost, outermost] = trail->At(Lerp(lastProgress, until, fraction));
    Add({.inner = Lerp(lastTransform.TransformPoint(innermost), now.TransformPoint(innermost), fraction),
         .outer = Lerp(lastTransform.TransformPoint(outermost), now.TransformPoint(outermost), fraction),
         .time = Time::Now() - (1 - fraction) * Time::Delta(),
         .tint = tint,
         .startsSwing = isNewSwing && i == 1});
  }
}

void WeaponTrail::Add(const Point& point) {
  if (count == points.size()) {
    first = (first + 1) % points.size();
    --count;
  }
  points[(first + count++) % points.size()] = point;
}

void WeaponTrail::Draw(DrawList& list) {
  std::array<TrailPoint, std::tuple_size_v<decltype(points)>> swing;
  size_t length = 0;
  // Ends a strip, so that no light joins two swings. A single point has no extent and is dropped.
  const auto finishSwing = [&] {
    if (length > 1) list.AddTrail(std::span(swing).first(length));
    length = 0;
  };
  for (size_t i = 0; i < count; ++i) {
    const Point& point = points[(first + i) % points.size()];
    if (point.startsSwing) finishSwing();
    const float age = static_cast<float>(Time::Now() - point.time) / life;
    if (age >= 1) continue;
    const float opacity = (1 - age) * (1 - age * age);
    // Uses the tint stored with the point, so changing `tint` doesn't recolour light already in
    // the air.
    const auto tinted = [&](Colour colour) { return Lerp(colour, point.tint.WithAlpha(1), point.tint.a); };
    swing[length++] = {.inner = point.inner,
                       .outer = point.outer,
                       .innerLight = SemiAdditiveColour(tinted(inner), opacity * 0.5f),
                       .outerLight = SemiAdditiveColour(tinted(outer), opacity * strength)};
  }
  finishSwing();
}

}  // namespace engine

/*
 * Draws the light behind a weapon from the path that TrailInfo computes for a clip. Each late
 * update, Take chooses the trail again if the clip or model has changed or the clip has restarted,
 * and Follow adds points in world space to a ring buffer. Draw fades them by age and hands those
 * left over as a single strip. `time` and `place` are updated last, because Follow interpolates
 * from their old values.
 */
#include "engine/animation/SwingArc.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace engine {

void SwingArc::Describe(Description<SwingArc>& d) {
  FIELDS(weapon, borders, ahead, life, inner, outer, strength);
}

void SwingArc::OnStart() {
  animator = Owner().GetAbove<Animator>();
  view = Owner().Need<ModelView>();
}

void SwingArc::OnDisable() {
  count = 0;
  clip = nullptr;
}

void SwingArc::OnLateUpdate() {
  const float now = animator->Share();
  if (animator->CurrentClip() != clip || view->Shown() != model || now < time) Take(animator->CurrentClip());
  if (trail && trail->IsShownBetween(time, now)) Follow(now);
  time = now;
  place = Owner().ToWorld();
}

void SwingArc::Take(const Clip* played) {
  // The trails are stored by clip alone but depend on the model too, so another model makes them
  // all invalid.
  if (view->Shown() != model) trails.clear();
  model = view->Shown();
  clip = played;
  time = 0;
  // Computes the trail only if the clip isn't in the map yet. Map elements stay where they are, so
  // the pointer survives later insertions.
  trail = clip && model ? &trails.try_emplace(clip, *clip, *model, *this).first->second : nullptr;
}

// Adds the path of the blade since the last frame. Older points stay where they are, wherever the body moves.
void SwingArc::Follow(float until) {
  constexpr float pointsASecond = 300;
  if (time <= trail->TimeStart) count = 0;  // a new swing
  const Matrix& now = Owner().ToWorld();
  // A frame of 16 ms gets ceil(4.8) = 5 points; one without elapsed time gets none.
  const float steps = std::ceil(Time::Delta() * pointsASecond);
  for (float i = 1; i <= steps; ++i) {
    const float share = i / steps;
    const auto [innermost, outermost] = trail->At(Lerp(time, until, share));
    Add({.inner = Lerp(place.Point(innermost), now.Point(innermost), share),
         .outer = Lerp(place.Point(outermost), now.Point(outermost), share),
         .time = Time::Now() - (1 - share) * Time::Delta()});
  }
}

void SwingArc::Add(const Point& point) {
  // When the ring is full, the oldest point makes room.
  if (count == points.size()) {
    first = (first + 1) % points.size();
    --count;
  }
  points[(first + count++) % points.size()] = point;
}

void SwingArc::Draw(DrawList& list) {
  std::array<TrailPoint, std::tuple_size_v<decltype(points)>> drawn;
  size_t seen = 0;
  for (size_t i = 0; i < count; ++i) {
    const Point& point = points[(first + i) % points.size()];
    const float age = static_cast<float>(Time::Now() - point.time) / life;
    if (age >= 1) continue;
    // Falls from 1 to 0 over the point's life; at half of it, .5 * .75 = .375 is left.
    const float shown = (1 - age) * (1 - age * age);
    drawn[seen++] = {.inner = point.inner,
                     .outer = point.outer,
                     .innerLight = Glaring(Lerp(inner, tint.WithAlpha(1), tint.a), shown * 0.5f),
                     .outerLight = Glaring(Lerp(outer, tint.WithAlpha(1), tint.a), shown * strength)};
  }
  if (seen > 1) list.AddTrail(std::span(drawn).first(seen));
}

}  // namespace engine

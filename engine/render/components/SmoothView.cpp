#include "engine/render/components/SmoothView.h"

#include <algorithm>

#include "engine/render/device/Screen.h"

namespace engine {

namespace {

// No creature or projectile moves or turns further in one world frame. Whatever does has jumped.
constexpr float longestStep = 1.5f;  // metres, which is 90 m/s
constexpr float widestTurn = 45;     // degrees

bool HasJumped(Vector3 from, Vector3 to) {
  return LengthSquared(to - from) > longestStep * longestStep;
}

bool HasJumped(const Matrix& from, const Matrix& to) {
  // Two axes are enough: a turn about one of them moves the other.
  const auto hasTurned = [](Vector3 a, Vector3 b) {
    static const float cosine = std::cos(widestTurn * degreesToRadians);
    return Dot(a, b) < cosine * Length(a) * Length(b);
  };
  return HasJumped(from.Position(), to.Position()) ||
         hasTurned(from.TransformDirection(right), to.TransformDirection(right)) ||
         hasTurned(from.TransformDirection(up), to.TransformDirection(up));
}

// These move something from where it is now to where it was at that point of the way.

void MoveBack(Vector3& now, Vector3 before, float fraction) {
  if (!HasJumped(before, now)) now = Lerp(before, now, fraction);
}

void MoveBack(Camera& now, const Camera& before, float fraction) {
  now.position = Lerp(before.position, now.position, fraction);
  now.rotation = Slerp(before.rotation, now.rotation, fraction);
  now.fieldOfView = Lerp(before.fieldOfView, now.fieldOfView, fraction);
}

// A model with all its parts.
void MoveBack(std::span<Matrix> now, std::span<const Matrix> before, float fraction) {
  for (size_t part = 0; part < now.size(); ++part) {
    if (HasJumped(before[part], now[part])) return;
  }
  for (size_t part = 0; part < now.size(); ++part) now[part] = Lerp(before[part], now[part], fraction);
}

void MoveBack(FloorMark& now, const FloorMark& before, float fraction) {
  if (HasJumped(before.position, now.position)) return;
  now.position = Lerp(before.position, now.position, fraction);
  now.facing = before.facing + DeltaAngle(before.facing, now.facing) * fraction;
  now.innerRadius = Lerp(before.innerRadius, now.innerRadius, fraction);
  now.outerRadius = Lerp(before.outerRadius, now.outerRadius, fraction);
  now.filled = Lerp(before.filled, now.filled, fraction);
}

// The trail of a weapon has grown at its end since the previous frame. Shortens it so that it still ends at the blade.
void MoveBack(std::span<TrailPoint> now, std::span<const TrailPoint> before, float fraction) {
  if (before.empty()) return;
  const auto isOldEnd = [&](const TrailPoint& point) {
    return point.inner == before.back().inner && point.outer == before.back().outer;
  };
  const auto oldEnd = std::ranges::find_if(now, isOldEnd);
  if (oldEnd == now.end()) return;

  const auto first = static_cast<float>(oldEnd - now.begin()), last = static_cast<float>(now.size() - 1);
  const float end = Lerp(first, last, fraction);
  const auto index = static_cast<size_t>(end);
  if (index + 1 >= now.size()) return;
  // Move all points after the end there. They remain in the list, but can't be seen.
  TrailPoint tip = now[index + 1];
  tip.inner = Lerp(now[index].inner, tip.inner, end - static_cast<float>(index));
  tip.outer = Lerp(now[index].outer, tip.outer, end - static_cast<float>(index));
  std::fill(now.begin() + static_cast<std::ptrdiff_t>(index) + 1, now.end(), tip);
}

// Calls `visit` with both indices of everything that is in both frames. The origins are sorted.
template <class Origins, class Visit>
void ForEachInBoth(const Origins& now, const Origins& before, Visit visit) {
  size_t k = 0;
  for (size_t i = 0; i < now.size(); ++i) {
    while (k < before.size() && before[k] < now[i]) ++k;
    if (k == before.size()) return;
    if (before[k] == now[i]) visit(i, k);
  }
}

}  // namespace

bool SmoothView::Build(DrawList& list, float progress, const std::function<bool(DrawList&)>& draw) {
  const bool canReuse = progress < 1 && blend.IsUpToDate() && screenSize == Screen::Size();
  if (!canReuse) {
    if (blend.BeginFrame()) std::swap(previous, latest);
    if (!draw(latest)) {
      blend = {};
      return false;
    }
    screenSize = Screen::Size();
  }
  list = latest;
  const float fraction = blend.Fraction(progress);
  if (fraction < 1) Blend(list, fraction);
  return true;
}

void SmoothView::Blend(DrawList& list, float fraction) const {
  const bool isSameShot = !HasJumped(previous.camera.position, latest.camera.position) &&
                          Angle(previous.camera.rotation, latest.camera.rotation) < widestTurn;
  if (isSameShot && previous.camera != latest.camera) MoveBack(list.camera, previous.camera, fraction);
  MoveBack(list.focus, previous.focus, fraction);
  MoveBack(list.toSecondFocus, previous.toSecondFocus, fraction);

  const DrawList::Origins &now = latest.origins, &before = previous.origins;
  ForEachInBoth(now.items, before.items, [&](size_t i, size_t k) {
    const DrawList::Item &item = list.items[i], &old = previous.items[k];
    if (item.model != old.model || item.partCount != old.partCount) return;
    MoveBack(std::span(list.parts).subspan(item.firstPart, item.partCount), previous.PartsOf(old), fraction);
  });
  ForEachInBoth(now.marks, before.marks,
                [&](size_t i, size_t k) { MoveBack(list.marks[i], previous.marks[k], fraction); });
  ForEachInBoth(now.lamps, before.lamps,
                [&](size_t i, size_t k) { MoveBack(list.lamps[i].position, previous.lamps[k].position, fraction); });
  ForEachInBoth(now.sprites, before.sprites, [&](size_t i, size_t k) {
    MoveBack(list.sprites[i].position, previous.sprites[k].position, fraction);
  });
  ForEachInBoth(now.trails, before.trails, [&](size_t i, size_t k) {
    const size_t start = i == 0 ? 0 : list.trailEnds[i - 1], oldStart = k == 0 ? 0 : previous.trailEnds[k - 1];
    MoveBack(std::span(list.trailPoints).subspan(start, list.trailEnds[i] - start),
             std::span(previous.trailPoints).subspan(oldStart, previous.trailEnds[k] - oldStart), fraction);
  });
}

}  // namespace engine

#pragma once
#include "engine/core/Vector.h"

namespace engine {

// (x, y) is the minimum corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr float MaxX() const { return x + width; }
  constexpr float MaxY() const { return y + height; }
  constexpr Vector2 Min() const { return {x, y}; }
  constexpr Vector2 Max() const { return {x + width, y + height}; }
  constexpr Vector2 Size() const { return {width, height}; }
  constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
  constexpr void SetCentre(Vector2 c) { x = c.x - width / 2, y = c.y - height / 2; }
  // Includes the minimum edges, but not the maximum ones.
  constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < MaxX() && p.y >= y && p.y < MaxY(); }
  // Rects that only touch don't overlap.
  constexpr bool Overlaps(const Rect& o) const { return o.MaxX() > x && o.x < MaxX() && o.MaxY() > y && o.y < MaxY(); }
  // The intersection; empty if the rects don't overlap.
  constexpr Rect Intersection(const Rect& o) const {
    const float left = x > o.x ? x : o.x, bottom = y > o.y ? y : o.y;
    const float right = MaxX() < o.MaxX() ? MaxX() : o.MaxX(), top = MaxY() < o.MaxY() ? MaxY() : o.MaxY();
    return {left, bottom, right > left ? right - left : 0, top > bottom ? top - bottom : 0};
  }
  // The smallest rect that contains both.
  constexpr Rect Union(const Rect& o) const {
    const float left = x < o.x ? x : o.x, bottom = y < o.y ? y : o.y;
    const float right = MaxX() > o.MaxX() ? MaxX() : o.MaxX(), top = MaxY() > o.MaxY() ? MaxY() : o.MaxY();
    return {left, bottom, right - left, top - bottom};
  }
  constexpr bool operator==(const Rect&) const = default;
};

// An axis-aligned 3D box. Boxes that only touch intersect, unlike rects.
struct Box {
  Vector3 centre, size;

  static constexpr Box Between(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, max - min}; }
  constexpr Vector3 Min() const { return centre - size * 0.5f; }
  constexpr Vector3 Max() const { return centre + size * 0.5f; }
  constexpr bool Contains(Vector3 p) const {
    const Vector3 a = Min(), b = Max();
    return p.x >= a.x && p.x <= b.x && p.y >= a.y && p.y <= b.y && p.z >= a.z && p.z <= b.z;
  }
  constexpr bool Intersects(const Box& o) const {
    const Vector3 a = Min(), b = Max(), c = o.Min(), d = o.Max();
    return a.x <= d.x && b.x >= c.x && a.y <= d.y && b.y >= c.y && a.z <= d.z && b.z >= c.z;
  }
};

}  // namespace engine

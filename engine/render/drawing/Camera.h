#pragma once
#include <optional>

#include "engine/core/Matrix.h"
#include "engine/core/Ray.h"

namespace engine {

// From where the world is seen. Screen points are in pixels, viewport points run from 0 to 1; both start at the bottom
// left, and their z is the distance in front of the camera.
struct Camera {
  Vector3 position;
  Rotation rotation;
  float fieldOfView = 39.1f;  // degrees from top to bottom: a wider window shows more at the sides
  float nearest = 0.3f, farthest = 80;
  Vector2 size{1280, 720};           // of the picture, in pixels
  std::optional<Matrix> projection;  // in place of the usual one

  Matrix Projection() const;
  Matrix FromWorld() const;                                                          // into the camera's own space
  Matrix ToClip() const;                                                             // both in one
  bool operator==(const Camera& other) const { return ToClip() == other.ToClip(); }  // sees the same

  Vector3 WorldToViewport(Vector3 point) const;
  Vector3 WorldToScreen(Vector3 point) const;
  Ray ViewportToRay(Vector2 point) const;
  Ray ScreenToRay(Vector2 point) const;
};

}  // namespace engine

#pragma once
#include <optional>

#include "engine/core/Matrix.h"
#include "engine/core/Ray.h"

namespace engine {

// The viewpoint from which the world is drawn. Screen points are in pixels, viewport points range from 0 to 1. Both
// start at the bottom left, and their z is the distance in front of the camera.
struct Camera {
  Vector3 position;
  Rotation rotation;
  float fieldOfView = 39.1f;              // vertical, in degrees; 64.5 horizontally at 16:9, more in a wider window
  float nearPlane = 0.3f, farPlane = 80;  // the clipping planes
  Vector2 size{1280, 720};                // of the image, in pixels
  std::optional<Matrix> projection;       // replaces the usual one if set

  Matrix Projection() const;
  Matrix WorldToCamera() const;
  Matrix WorldToClip() const;
  // True if both show the same view.
  bool operator==(const Camera& other) const { return WorldToClip() == other.WorldToClip(); }

  Vector3 WorldToViewport(Vector3 point) const;
  Vector3 WorldToScreen(Vector3 point) const;
  Ray ViewportToRay(Vector2 point) const;
  Ray ScreenToRay(Vector2 point) const;
};

}  // namespace engine

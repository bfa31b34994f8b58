/*
 * Converts points between the world, clip space, the viewport and the screen. WorldToCamera undoes
 * the camera's position and rotation, then Projection adds perspective. The rays go the opposite
 * way through the inverse of both, so a replaced projection affects them too.
 */
#include "engine/render/drawing/Camera.h"

namespace engine {

Matrix Camera::Projection() const {
  if (projection) return *projection;
  const float height = 1 / std::tan(fieldOfView * degreesToRadians / 2);
  const float depth = farPlane - nearPlane;
  Matrix m;
  m(0, 0) = height * size.y / size.x;
  m(1, 1) = height;
  // Camera space looks along positive z, and w becomes z. After the division by w, nearPlane ends
  // up at -1 and farPlane at 1.
  m(2, 2) = (farPlane + nearPlane) / depth;
  m(2, 3) = -2 * farPlane * nearPlane / depth;
  m(3, 2) = 1;
  m(3, 3) = 0;
  return m;
}

Matrix Camera::WorldToCamera() const {
  const Rotation inverse = rotation.Inverse();
  return Matrix::FromTransform(inverse * -position, inverse);
}

Matrix Camera::WorldToClip() const {
  return Projection() * WorldToCamera();
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
  const Vector3 inCameraSpace = WorldToCamera().TransformPoint(point);
  const Vector4 clip = Projection() * Vector4{inCameraSpace.x, inCameraSpace.y, inCameraSpace.z, 1};
  // With the usual projection w equals z, so x and y are meaningful only where the returned z is
  // positive.
  return {clip.x / clip.w * 0.5f + 0.5f, clip.y / clip.w * 0.5f + 0.5f, inCameraSpace.z};
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
  const Vector3 viewport = WorldToViewport(point);
  return {viewport.x * size.x, viewport.y * size.y, viewport.z};
}

Ray Camera::ViewportToRay(Vector2 point) const {
  const Matrix toWorld = WorldToClip().Inverse();
  const auto at = [&](float depth) {
    const Vector4 p = toWorld * Vector4{point.x * 2 - 1, point.y * 2 - 1, depth, 1};
    return Vector3{p.x, p.y, p.z} / p.w;
  };
  const Vector3 start = at(-1);
  return {start, Normalized(at(1) - start)};
}

Ray Camera::ScreenToRay(Vector2 point) const {
  return ViewportToRay({point.x / size.x, point.y / size.y});
}

}  // namespace engine

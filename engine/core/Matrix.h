#pragma once
#include <array>

#include "engine/core/Rotation.h"

namespace engine {

// A 4x4 matrix, column-major as the GPU expects it. Transforms column vectors: matrix * vector.
struct Matrix {
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  // Scales, then rotates, then translates.
  static Matrix FromTransform(Vector3 position, Rotation rotation, Vector3 scale = one);

  constexpr float operator()(int row, int column) const { return m[static_cast<size_t>(column * 4 + row)]; }
  constexpr float& operator()(int row, int column) { return m[static_cast<size_t>(column * 4 + row)]; }

  Vector3 TransformDirection(Vector3 v) const {  // rotates and scales, but doesn't translate
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
            m[2] * v.x + m[6] * v.y + m[10] * v.z};
  }
  Vector3 TransformPoint(Vector3 v) const { return TransformDirection(v) + Position(); }
  Vector4 operator*(Vector4 v) const;
  Vector3 Position() const { return {m[12], m[13], m[14]}; }
  Matrix Inverse() const;  // all zeros if the matrix is singular

  friend Matrix operator*(const Matrix& a, const Matrix& b);
  bool operator==(const Matrix&) const = default;
};

// Good enough for small movements: halfway through a rotation, everything is a little smaller, but only by 1 % at 16
// degrees.
Matrix Lerp(const Matrix& from, const Matrix& to, float t);

}  // namespace engine

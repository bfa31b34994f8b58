#pragma once
#include <array>

#include "engine/core/Rotation.h"

namespace engine {

// 4 x 4, column after column, as the graphics card takes it. Vectors stand on the right.
struct Matrix {
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  // Scales, then turns, then moves.
  static Matrix Placed(Vector3 position, Rotation rotation, Vector3 scale = one);

  constexpr float operator()(int row, int column) const { return m[static_cast<size_t>(column * 4 + row)]; }
  constexpr float& operator()(int row, int column) { return m[static_cast<size_t>(column * 4 + row)]; }

  Vector3 Point(Vector3 v) const;      // turned, scaled and moved
  Vector3 Direction(Vector3 v) const;  // turned and scaled only
  Vector4 operator*(Vector4 v) const;
  Vector3 Position() const { return {m[12], m[13], m[14]}; }
  Matrix Inverse() const;  // of what cannot be inverted: all zero

  friend Matrix operator*(const Matrix& a, const Matrix& b);
  bool operator==(const Matrix&) const = default;
};

}  // namespace engine

#include "engine/core/Matrix.h"

namespace engine {

Matrix Matrix::Placed(Vector3 position, Rotation rotation, Vector3 scale) {
  const Vector3 x = rotation * right * scale.x, y = rotation * up * scale.y, z = rotation * forward * scale.z;
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Vector3 Matrix::Point(Vector3 v) const {
  return Direction(v) + Position();
}

Vector3 Matrix::Direction(Vector3 v) const {
  return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
          m[2] * v.x + m[6] * v.y + m[10] * v.z};
}

Vector4 Matrix::operator*(Vector4 v) const {
  const auto row = [&](size_t r) { return m[r] * v.x + m[4 + r] * v.y + m[8 + r] * v.z + m[12 + r] * v.w; };
  return {row(0), row(1), row(2), row(3)};
}

Matrix operator*(const Matrix& a, const Matrix& b) {
  Matrix product;
  for (int column = 0; column < 4; ++column) {
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int k = 0; k < 4; ++k) sum += a(row, k) * b(k, column);
      product(row, column) = sum;
    }
  }
  return product;
}

Matrix Matrix::Inverse() const {
  // Gauss-Jordan with the largest pivot.
  Matrix left = *this, result;
  for (int column = 0; column < 4; ++column) {
    int pivot = column;
    for (int row = column + 1; row < 4; ++row) {
      if (std::abs(left(row, column)) > std::abs(left(pivot, column))) pivot = row;
    }
    if (left(pivot, column) == 0) return {{}};
    for (int k = 0; k < 4; ++k) {
      std::swap(left(column, k), left(pivot, k));
      std::swap(result(column, k), result(pivot, k));
    }
    const float scale = 1 / left(column, column);
    for (int k = 0; k < 4; ++k) left(column, k) *= scale, result(column, k) *= scale;
    for (int row = 0; row < 4; ++row) {
      const float factor = left(row, column);
      if (row == column || factor == 0) continue;
      for (int k = 0; k < 4; ++k) {
        left(row, k) -= factor * left(column, k);
        result(row, k) -= factor * result(column, k);
      }
    }
  }
  return result;
}

}  // namespace engine

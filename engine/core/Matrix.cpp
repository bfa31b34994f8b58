#include "engine/core/Matrix.h"

namespace engine {

Matrix Matrix::FromTransform(Vector3 position, Rotation rotation, Vector3 scale) {
  const Vector3 x = rotation * right * scale.x, y = rotation * up * scale.y, z = rotation * forward * scale.z;
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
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

// The determinant of the matrix without this row and this column, with the sign that Cramer's rule needs.
static float Cofactor(const Matrix& m, int row, int column) {
  const auto restOfColumn = [&](int other) {
    return Vector3{m((row + 1) % 4, other), m((row + 2) % 4, other), m((row + 3) % 4, other)};
  };
  const Vector3 a = restOfColumn((column + 1) % 4), b = restOfColumn((column + 2) % 4);
  const Vector3 c = restOfColumn((column + 3) % 4);
  const float determinant = Dot(a, Cross(b, c));
  return (row + column) % 2 == 0 ? determinant : -determinant;
}

// Cramer's rule: each entry of the inverse is a cofactor divided by the determinant of the whole matrix.
Matrix Matrix::Inverse() const {
  float determinant = 0;
  for (int row = 0; row < 4; ++row) determinant += (*this)(row, 0) * Cofactor(*this, row, 0);
  if (determinant == 0) return Matrix{{}};  // all zeros

  Matrix inverse;
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) inverse(column, row) = Cofactor(*this, row, column) / determinant;
  }
  return inverse;
}

Matrix Lerp(const Matrix& from, const Matrix& to, float t) {
  Matrix result;
  for (size_t i = 0; i < result.m.size(); ++i) result.m[i] = Lerp(from.m[i], to.m[i], t);
  return result;
}

}  // namespace engine

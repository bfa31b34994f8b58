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

// Cramer's rule: each entry of the inverse is the determinant of what is left of the matrix without one row and one
// column, divided by the determinant of the whole matrix. These determinants have many products in common. They are
// calculated only once, as cross products of the columns, for which the last entry of each column is kept apart.
Matrix Matrix::Inverse() const {
  const Vector3 a{m[0], m[1], m[2]}, b{m[4], m[5], m[6]}, c{m[8], m[9], m[10]}, d{m[12], m[13], m[14]};
  const float aLast = m[3], bLast = m[7], cLast = m[11], dLast = m[15];  // 0 0 0 1 for all matrices but projections

  Vector3 ab = Cross(a, b), cd = Cross(c, d);
  Vector3 abLast = a * bLast - b * aLast, cdLast = c * dLast - d * cLast;
  const float determinant = Dot(ab, cdLast) + Dot(cd, abLast);
  if (determinant == 0) return Matrix{{}};  // all zeros
  const float factor = 1 / determinant;
  ab *= factor;
  cd *= factor;
  abLast *= factor;
  cdLast *= factor;

  // The rows of the inverse: the first three entries of each, then the fourth.
  const Vector3 row0 = Cross(b, cdLast) + cd * bLast, row1 = Cross(cdLast, a) - cd * aLast;
  const Vector3 row2 = Cross(d, abLast) + ab * dLast, row3 = Cross(abLast, c) - ab * cLast;
  const float end0 = -Dot(b, cd), end1 = Dot(a, cd), end2 = -Dot(d, ab), end3 = Dot(c, ab);
  return {{row0.x, row1.x, row2.x, row3.x,  //
           row0.y, row1.y, row2.y, row3.y,  //
           row0.z, row1.z, row2.z, row3.z,  //
           end0, end1, end2, end3}};
}

}  // namespace engine

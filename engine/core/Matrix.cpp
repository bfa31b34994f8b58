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

// Treats each column as a 3D vector and a fourth component. Cross products of the vectors give the rows of the inverse.
Matrix Matrix::Inverse() const {
  const Vector3 a{m[0], m[1], m[2]}, b{m[4], m[5], m[6]}, c{m[8], m[9], m[10]}, d{m[12], m[13], m[14]};
  const float x = m[3], y = m[7], z = m[11], w = m[15];
  Vector3 s = Cross(a, b), t = Cross(c, d), u = a * y - b * x, v = c * w - d * z;
  const float determinant = Dot(s, v) + Dot(t, u);
  if (determinant == 0) return {{}};
  const float inverse = 1 / determinant;
  s *= inverse, t *= inverse, u *= inverse, v *= inverse;

  const Vector3 first = Cross(b, v) + t * y, second = Cross(v, a) - t * x;
  const Vector3 third = Cross(d, u) + s * w, fourth = Cross(u, c) - s * z;
  return {{first.x, second.x, third.x, fourth.x, first.y, second.y, third.y, fourth.y, first.z, second.z, third.z,
           fourth.z, -Dot(b, t), Dot(a, t), -Dot(d, s), Dot(c, s)}};
}

}  // namespace engine

/*
 * Packs the vertices of a mesh for the graphics card and measures a box around each part. The
 * constructor makes no OpenGL calls; the first Bind uploads the vertices, so it needs a current
 * context.
 */
#include "engine/render/Model.h"

#include <epoxy/gl.h>

#include <cstddef>

namespace engine {

namespace {

// Ten bits an axis, two's complement, as the graphics card unpacks it.
uint32_t PackedDirection(Vector3 v) {
  // The mask cuts the sign bits above the ten, which would otherwise spill into the next axis: -1
  // becomes -511, stored as 0x201.
  const auto ten = [](float f) { return static_cast<uint32_t>(static_cast<int>(std::lround(f * 511))) & 0x3FF; };
  return ten(v.x) | ten(v.y) << 10 | ten(v.z) << 20;
}

}  // namespace

Model::Model(const Mesh& mesh, std::vector<ModelPart> skeleton) : skeleton(std::move(skeleton)) {
  // Inside out, so that the first vertex of a part replaces both ends. A part that still has low
  // above high at the end got no vertex.
  std::vector<Vector3> low(this->skeleton.size(), Vector3{1e9f, 1e9f, 1e9f});
  std::vector<Vector3> high(this->skeleton.size(), Vector3{-1e9f, -1e9f, -1e9f});
  vertices.reserve(mesh.vertices.size());
  for (const Vertex& v : mesh.vertices) {
    // Fixed point with 8 bits after the point: 1.5 becomes 384. The clamp keeps the largest value,
    // 65280, within 16 bits.
    const auto glow = static_cast<uint16_t>(Clamp(v.glow, 0, 255) * 256);
    vertices.push_back({v.position, PackedDirection(Normalized(v.normal)), v.colour, glow, v.part});

    // A vertex may name a part that the skeleton doesn't have.
    if (v.part >= low.size()) {
      low.resize(v.part + 1, Vector3{1e9f, 1e9f, 1e9f});
      high.resize(v.part + 1, Vector3{-1e9f, -1e9f, -1e9f});
    }
    Vector3 &a = low[v.part], &b = high[v.part];
    a = {std::min(a.x, v.position.x), std::min(a.y, v.position.y), std::min(a.z, v.position.z)};
    b = {std::max(b.x, v.position.x), std::max(b.y, v.position.y), std::max(b.z, v.position.z)};
  }
  for (size_t i = 0; i < low.size(); ++i) {
    bounds.push_back(low[i].x <= high[i].x ? Box::Between(low[i], high[i]) : Box{});  // a part may have no facet
  }
  // There is at least one box, even for an empty mesh without a skeleton.
  if (bounds.empty()) bounds.emplace_back();
}

void Model::Bind() const {
  if (layout.Id()) {
    glBindVertexArray(layout.Id());
    return;
  }
  glBindVertexArray(layout.Make());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Make());
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Packed)), vertices.data(),
               GL_STATIC_DRAW);
  const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Packed), at(offsetof(Packed, position)));
  glVertexAttribPointer(1, 4, GL_INT_2_10_10_10_REV, GL_TRUE, sizeof(Packed), at(offsetof(Packed, normal)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Packed), at(offsetof(Packed, colour)));
  // Reads glow and the part number behind it as whole numbers, without conversion to float.
  glVertexAttribIPointer(3, 2, GL_UNSIGNED_SHORT, sizeof(Packed), at(offsetof(Packed, glow)));
  for (unsigned i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
}

}  // namespace engine

#include "engine/render/shapes/Model.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <cstring>
#include <map>

#include "engine/data/LZ4.h"
#include "engine/render/device/Upload.h"

namespace engine {

namespace {

// Ten bits per axis in two's complement, the format in which the graphics card unpacks it.
uint32_t PackedDirection(Vector3 v) {
  const auto tenBits = [](float f) { return static_cast<uint32_t>(static_cast<int>(std::lround(f * 511))) & 0x3FF; };
  return tenBits(v.x) | tenBits(v.y) << 10 | tenBits(v.z) << 20;
}

// A bounding box that grows to include points.
struct Extent {
  Vector3 low{1e9f, 1e9f, 1e9f}, high{-1e9f, -1e9f, -1e9f};

  void Add(Vector3 p) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  Box ToBox() const { return low.x <= high.x ? Box::Between(low, high) : Box{}; }  // empty if no point was added
};

constexpr size_t valuesPerVertex = 6;  // of 32 bits each, in the packed format

// Swaps the rows and columns of a table of 32-bit values, which is stored row by row.
std::string Transposed(std::string_view table, size_t rows, size_t columns) {
  constexpr size_t size = sizeof(uint32_t);
  if (table.size() != rows * columns * size) throw std::invalid_argument("The model has a wrong number of vertices");
  std::string transposed(table.size(), '\0');
  for (size_t row = 0; row < rows; ++row) {
    for (size_t column = 0; column < columns; ++column)
      std::memcpy(&transposed[(column * rows + row) * size], &table[(row * columns + column) * size], size);
  }
  return transposed;
}

}  // namespace

Model::Model(const Mesh& mesh, std::vector<ModelPart> skeleton) : skeleton(std::move(skeleton)) {
  constexpr size_t mostTrianglesOfSmallModel = 4000;
  Measure(mesh);
  vertices.reserve(mesh.vertices.size());
  const bool hasJoints = this->skeleton.size() > 1;
  if (mesh.TriangleCount() > mostTrianglesOfSmallModel && !hasJoints) {
    PackInSections(mesh);
  } else {
    for (const Vertex& v : mesh.vertices) vertices.push_back(Pack(v));
  }
  vertexCount = vertices.size();
}

Model::PackedVertex Model::Pack(const Vertex& v) {
  const auto glow = static_cast<uint16_t>(Clamp(v.glow, 0, 255) * 256);
  return {v.position, PackedDirection(Normalized(v.normal)), v.colour, glow, v.part};
}

void Model::Measure(const Mesh& mesh) {
  std::vector<Extent> extents(std::max<size_t>(skeleton.size(), 1));
  Extent total;
  for (const Vertex& v : mesh.vertices) {
    if (v.part >= extents.size()) extents.resize(v.part + 1u);
    extents[v.part].Add(v.position);
    total.Add(v.position);
  }
  for (const Extent& extent : extents) bounds.push_back(extent.ToBox());
  totalBounds = total.ToBox();
}

// Divides the walls, and everything else, into squares on the ground. What isn't part of a wall has two sections for
// each square: the floor, which can't cast a shadow on anything, and what is on it. All floors come last. They are
// drawn in this order, and most of what a floor shows is hidden behind the rest.
void Model::PackInSections(const Mesh& mesh) {
  constexpr float square = 3, floorHeight = 0.2f;
  struct SectionKey {
    bool isFloor = false;
    int part, row, column;
    auto operator<=>(const SectionKey&) const = default;
  };
  const Vector3 corner = bounds[0].Min();
  std::map<SectionKey, std::vector<size_t>> trianglesBySection;  // as the index of each triangle's first vertex
  for (size_t i = 0; i + 2 < mesh.vertices.size(); i += 3) {
    SectionKey key{.part = mesh.vertices[i].part};
    const bool isWall = key.part > 0;
    const Vector3 a = mesh.vertices[i].position, b = mesh.vertices[i + 1].position, c = mesh.vertices[i + 2].position;
    const Vector3 centre = (a + b + c) / 3 - corner;
    key.row = static_cast<int>(centre.z / square);
    key.column = static_cast<int>(centre.x / square);
    key.isFloor = !isWall && std::max({a.y, b.y, c.y}) <= corner.y + floorHeight;
    trianglesBySection[key].push_back(i);
  }

  for (const auto& [key, triangles] : trianglesBySection) {
    const auto first = static_cast<int>(vertices.size());
    Extent extent;
    for (size_t triangle : triangles) {
      for (size_t i = triangle; i < triangle + 3; ++i) {
        extent.Add(mesh.vertices[i].position);
        vertices.push_back(Pack(mesh.vertices[i]));
      }
    }
    sections.push_back({.bounds = extent.ToBox(),
                        .first = first,
                        .count = static_cast<int>(vertices.size()) - first,
                        .castsShadow = !key.isFloor,
                        .part = key.part});
  }
}

// In the compressed data, similar values are next to each other: first x of all vertices, then y, and so on. This saves
// a third of its size.
void Model::Compress() {
  static_assert(sizeof(PackedVertex) == valuesPerVertex * sizeof(uint32_t));
  const auto bytes = std::as_bytes(std::span(vertices));
  compressedHere = LZ4::Compress(
      Transposed({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, vertexCount, valuesPerVertex));
  compressed = std::as_bytes(std::span(compressedHere));
}

void Model::Bind() const {
  if (layout.Id()) {
    glBindVertexArray(layout.Id());
    return;
  }
  glBindVertexArray(layout.Make());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Make());
  if (compressed.empty()) {
    Upload(GL_ARRAY_BUFFER, std::as_bytes(std::span(vertices)), GL_STATIC_DRAW);
  } else {
    const std::string bytes =
        Transposed(LZ4::Decompress({reinterpret_cast<const char*>(compressed.data()), compressed.size()}),
                   valuesPerVertex, vertexCount);
    Upload(GL_ARRAY_BUFFER, std::as_bytes(std::span(bytes)), GL_STATIC_DRAW);
  }
  const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  constexpr int size = sizeof(PackedVertex);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, size, at(offsetof(PackedVertex, position)));
  glVertexAttribPointer(1, 4, GL_INT_2_10_10_10_REV, GL_TRUE, size, at(offsetof(PackedVertex, normal)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, at(offsetof(PackedVertex, colour)));
  glVertexAttribIPointer(3, 2, GL_UNSIGNED_SHORT, size, at(offsetof(PackedVertex, glow)));  // and the part after it
  for (unsigned i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
}

Colour Model::ColourAt(float fraction) const {
  if (vertices.empty()) return colours::white;
  const size_t count = TriangleCount();
  const size_t triangle = std::min(static_cast<size_t>(fraction * static_cast<float>(count)), count - 1);
  const uint32_t colour = vertices[3 * triangle].colour;
  const auto channel = [&](int index) { return static_cast<float>(colour >> (8 * index) & 0xFF) / 255; };
  return {channel(0), channel(1), channel(2), 1};
}

}  // namespace engine

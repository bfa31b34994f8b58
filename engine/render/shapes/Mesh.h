#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Matrix.h"
#include "engine/core/Rect.h"

namespace engine {

// A corner of a flat facet. Model stores it in a packed form.
struct Vertex {
  Vector3 position;
  Vector3 normal;
  uint32_t colour = 0xFFFFFFFF;  // in the format of Colour::ToBytes
  float glow = 0;                // light that it emits, added to the light that falls on it
  uint16_t part = 0;             // index of the model part that moves it
};

// Triangles with three vertices each, clockwise seen from the front.
struct Mesh {
  std::vector<Vertex> vertices;

  void Add(const Mesh& other) { vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end()); }
  void Add(const Mesh& other, const Matrix& transform) {  // `transform` may rotate, move and scale uniformly
    for (Vertex v : other.vertices) {
      v.position = transform.TransformPoint(v.position);
      v.normal = Normalized(transform.TransformDirection(v.normal));
      vertices.push_back(v);
    }
  }
  size_t TriangleCount() const { return vertices.size() / 3; }
};

}  // namespace engine

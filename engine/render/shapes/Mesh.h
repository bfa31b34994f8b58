#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Matrix.h"
#include "engine/core/Rect.h"

namespace engine {

// One corner of a flat facet. The renderer packs it when it takes the mesh.
struct Vertex {
  Vector3 position;
  Vector3 normal;
  uint32_t colour = 0xFFFFFFFF;  // as in Colour::ToBytes
  float glow = 0;                // light of its own, beside what falls on it
  uint16_t part = 0;             // which part of the model moves it
};

// Facets of one colour each: three vertices a triangle, clockwise seen from the front.
struct Mesh {
  std::vector<Vertex> vertices;

  void Add(const Mesh& other) { vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end()); }
  void Add(const Mesh& other, const Matrix& place) {  // turned, moved and evenly scaled
    for (Vertex v : other.vertices) {
      v.position = place.Point(v.position);
      v.normal = Normalized(place.Direction(v.normal));
      vertices.push_back(v);
    }
  }
  size_t Triangles() const { return vertices.size() / 3; }
};

}  // namespace engine

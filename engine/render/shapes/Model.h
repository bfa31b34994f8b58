#pragma once
#include "engine/core/Colour.h"
#include "engine/render/device/GpuHandle.h"
#include "engine/render/shapes/Mesh.h"
#include "engine/render/shapes/ModelPart.h"

namespace engine {

// A mesh ready to be drawn, shared by all that look alike. Models that stand many times are drawn in one go.
class Model {
 public:
  // The skeleton may be left out: then nothing of it moves on its own.
  explicit Model(const Mesh& mesh, std::vector<ModelPart> skeleton = {});

  int Parts() const { return static_cast<int>(bounds.size()); }
  const std::vector<ModelPart>& Skeleton() const { return skeleton; }
  const Box& Bounds(int part = 0) const { return bounds[static_cast<size_t>(part)]; }
  const Box& Whole() const { return whole; }  // all parts, as they lie in the mesh
  size_t Triangles() const { return vertices.size() / 3; }
  Colour ColourAt(float share) const;  // of the facet at this share of all: what breaks off looks like the rest

  // Parts of a large mesh, a room's, that can be left out of a picture one by one. A small mesh is one section.
  struct Section {
    Box bounds;        // in its part's own space
    int first, count;  // vertices
    bool castsShadow;
    int part;
  };
  const std::vector<Section>& Sections() const { return sections; }

  void Bind() const;  // for the renderer: makes it what is drawn next

 private:
  struct Packed {
    Vector3 position;
    uint32_t normal;  // three times 10 bits
    uint32_t colour;
    uint16_t glow;  // in steps of 1/256
    uint16_t part;
  };

  static Packed Pack(const Vertex& v);
  void Measure(const Mesh& mesh);
  void DivideIntoSections(const Mesh& mesh);

  std::vector<Packed> vertices;  // kept: a new window asks for them again
  std::vector<Box> bounds;       // of each part, in its own space
  Box whole;
  std::vector<Section> sections;
  std::vector<ModelPart> skeleton;
  mutable GpuHandle buffer{GpuHandle::Kind::Buffer}, layout{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

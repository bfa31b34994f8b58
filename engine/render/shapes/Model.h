#pragma once
#include <span>

#include "engine/core/Colour.h"
#include "engine/core/Record.h"
#include "engine/render/device/GpuHandle.h"
#include "engine/render/shapes/Mesh.h"
#include "engine/render/shapes/ModelPart.h"

namespace engine {

// A mesh that is ready to be drawn, shared by all objects that look alike. All copies of a model are drawn in one call.
class Model {
 public:
  Model() = default;  // empty, to be read from a built file
  // The skeleton connects the parts of a creature. A room has none: its walls are parts that sink independently.
  explicit Model(const Mesh& mesh, std::vector<ModelPart> skeleton = {});

  int PartCount() const { return static_cast<int>(bounds.size()); }
  const std::vector<ModelPart>& Skeleton() const { return skeleton; }
  const Box& Bounds(int part = 0) const { return bounds[static_cast<size_t>(part)]; }
  const Box& TotalBounds() const { return totalBounds; }  // bounds of all parts, in mesh coordinates
  size_t TriangleCount() const { return vertices.size() / sizeof(Packed) / 3; }
  // The colour of the triangle at this fraction of the list, from 0 to 1. Used for the colours of debris.
  Colour ColourAt(float fraction) const;

  // A large mesh, such as a room, is split into sections that are culled separately. A small mesh is a single section.
  struct Section {
    Box bounds;        // in the space of its part
    int first, count;  // vertices
    bool castsShadow;
    int part;
    MEMBERS(bounds, first, count, castsShadow, part)
  };
  const std::vector<Section>& Sections() const { return sections; }

  void Bind() const;  // for the renderer: selects the model for the next draw call

  // For the built files of rooms. A model that was read refers to the vertices in its file, which must outlive it.
  MEMBERS(vertices, bounds, totalBounds, sections)

 private:
  struct Packed {
    Vector3 position;
    uint32_t normal;  // 10 bits per axis
    uint32_t colour;
    uint16_t glow;  // in steps of 1/256
    uint16_t part;
  };

  static Packed Pack(const Vertex& v);
  void Measure(const Mesh& mesh);
  void DivideIntoSections(const Mesh& mesh);

  std::vector<Packed> packed;           // empty if the model was read from a file
  std::span<const std::byte> vertices;  // kept because a new window has to upload them again
  std::vector<Box> bounds;              // one per part, in the space of that part
  Box totalBounds;
  std::vector<Section> sections;
  std::vector<ModelPart> skeleton;
  mutable GpuHandle buffer{GpuHandle::Kind::Buffer}, layout{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

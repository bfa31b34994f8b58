#pragma once
#include <span>

#include "engine/core/Colour.h"
#include "engine/core/Record.h"
#include "engine/render/device/GpuHandle.h"
#include "engine/render/shapes/Mesh.h"
#include "engine/render/shapes/ModelPart.h"

namespace engine {

// A mesh that is ready to be drawn, shared by all objects that look alike.
//
// A model consists of parts that can move separately. The parts of a creature, or of a chest with a lid, are connected
// by a skeleton. The parts of a room are its walls, which sink into the ground, and part 0 is everything else in it.
//
// All copies of a small model are drawn in one call, whatever their number. A large model, such as a room, is divided
// into sections instead, and only the visible sections are drawn.
class Model {
 public:
  Model() = default;  // empty, to be read from a built file
  explicit Model(const Mesh& mesh, std::vector<ModelPart> skeleton = {});

  int PartCount() const { return static_cast<int>(bounds.size()); }
  const std::vector<ModelPart>& Skeleton() const { return skeleton; }
  const Box& Bounds(int part = 0) const { return bounds[static_cast<size_t>(part)]; }
  const Box& TotalBounds() const { return totalBounds; }  // bounds of all parts, in mesh coordinates
  size_t TriangleCount() const { return vertexCount / 3; }
  // The colour of the triangle at this fraction of the list, from 0 to 1. Used for the colours of debris. White if the
  // model was read from a built file.
  Colour ColourAt(float fraction) const;

  // All triangles of a section belong to the same part and are close to each other.
  struct Section {
    Box bounds;        // in the space of the part
    int first, count;  // vertices
    bool castsShadow;
    int part;
    MEMBERS(bounds, first, count, castsShadow, part)
  };
  bool IsLarge() const { return sections.size() > 1; }
  const std::vector<Section>& Sections() const { return sections; }

  void Bind() const;  // for the renderer: selects the model for the next draw call

  // For the built files of rooms. Call Compress before the model is written. A model that was read refers to the
  // vertices in its file, which must outlive it.
  void Compress();
  SOME_MEMBERS(vertexCount, compressed, bounds, totalBounds, sections)

 private:
  struct PackedVertex {
    Vector3 position;
    uint32_t normal;  // 10 bits per axis
    uint32_t colour;
    uint16_t glow;  // in steps of 1/256
    uint16_t part;
  };

  static PackedVertex Pack(const Vertex& v);
  void Measure(const Mesh& mesh);
  void PackInSections(const Mesh& mesh);

  // The vertices are uploaded again whenever the window is recreated, so they have to be kept. If the model was made
  // from a mesh, they are in `vertices`. If it was read from a file, they stay there, compressed with LZ4, and are only
  // decompressed for the upload: many rooms are loaded, but few are drawn.
  size_t vertexCount = 0;
  std::vector<PackedVertex> vertices;
  std::span<const std::byte> compressed;
  std::string compressedHere;  // what `compressed` refers to after Compress
  std::vector<Box> bounds;     // one per part, in the space of that part
  Box totalBounds;
  std::vector<Section> sections;
  std::vector<ModelPart> skeleton;
  mutable GpuHandle buffer{GpuHandle::Kind::Buffer}, layout{GpuHandle::Kind::VertexArray};
};

}  // namespace engine

#pragma once
#include <span>
#include <vector>

#include "engine/render/device/Shader.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/SceneBlock.h"

namespace engine {

// Draws effects of light and smoke over the models: first floor marks, then trails, then sprites.
class EffectDrawer {
 public:
  explicit EffectDrawer(const RenderQuality& quality);
  void Draw(const DrawList& list, const SceneBlock& scene);

  int calls = 0;  // draw calls; the renderer resets it

 private:
  struct TrailVertex {
    Vector3 position;
    float outwards;  // 0 at the inner edge, 1 at the outer one
    Colour inner, outer;
  };

  // A vertex buffer that is refilled for each frame. Its layout follows the members of the struct that it contains.
  struct Stream {
    enum Attribute { Integer, One, Two, Three, Four };  // an integer, or this many floats
    enum class Per { Vertex, Instance };
    Stream(int stride, std::initializer_list<Attribute> attributes, Per per);

    template <class T>
    void Fill(std::span<const T> values);  // also binds it for the next draw call

    GpuHandle buffer{GpuHandle::Kind::Buffer}, layout{GpuHandle::Kind::VertexArray};
  };

  void FindVisibleSprites(const DrawList& list, const Matrix& toClip);
  void BuildTrails(const DrawList& list);

  const RenderQuality quality;
  Shader markShader, trailShader, spriteShader;
  Stream marks, trails, sprites;
  std::vector<TrailVertex> trailVertices;
  std::vector<Sprite> visibleSprites;
};

}  // namespace engine

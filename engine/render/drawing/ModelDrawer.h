#pragma once
#include <vector>

#include "engine/render/device/RenderQuality.h"
#include "engine/render/device/Shader.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/SceneBlock.h"
#include "engine/render/drawing/ViewPlanes.h"

namespace engine {

// Draws the models of a list in several passes: first into the shadow map, then lit. Without multisampling, those that
// fade out have a pass of their own.
//
// For each pass, Prepare finds the visible models and divides them into batches. A batch is drawn in a single call. It
// consists either of all copies of a small model, or of a single large one, such as a room. For each model, the shaders
// read a record that says where it is and how it looks.
class ModelDrawer {
 public:
  explicit ModelDrawer(const RenderQuality& quality);

  void Prepare(const DrawList& list, const SceneBlock& scene);
  void DrawShadows();
  void Draw();        // into the bound render target
  void DrawFog();     // behind the models
  void DrawFading();  // after the effects, because these models would hide marks on the floor behind them

  // Statistics, which the renderer resets.
  int calls = 0;
  size_t triangles = 0;

 private:
  struct Batch {
    const Model* model;
    int firstRow;    // of its first record, in `records`; those of further copies follow
    int copies = 1;  // always 1 for a large model
    // Of a large model, only the visible vertices are drawn. These are the ranges of the pass that contain them.
    size_t firstRange = 0, ranges = 0;
  };

  struct Pass {
    const Shader& shader;
    bool (*contains)(const Look& look);
    bool drawsShadows = false;
    int batchUniform = shader.Uniform("batch");
    std::vector<Batch> batches;
    std::vector<int> rangeStarts, rangeLengths;  // in vertices
  };

  void Prepare(Pass& pass, const DrawList& list, const ViewPlanes& view);
  void FindVisibleItems(const Pass& pass, const DrawList& list, const ViewPlanes& view);
  void DrawBatches(const Pass& pass);

  const RenderQuality quality;
  Shader shadowShader, litShader, fogShader;
  Pass shadowPass, litPass, fadingPass;
  GpuHandle noVertices{GpuHandle::Kind::VertexArray};  // for the fog
  GpuHandle shadowMap{GpuHandle::Kind::Texture}, shadowTarget{GpuHandle::Kind::Framebuffer};
  GpuHandle recordBuffer{GpuHandle::Kind::Buffer}, recordTexture{GpuHandle::Kind::Texture};

  std::vector<const DrawList::Item*> visibleItems;  // in the pass that is being prepared
  std::vector<Vector4> records;  // of all passes; uploaded to recordBuffer, which the shaders read as recordTexture
};

}  // namespace engine

#pragma once
#include <vector>

#include "engine/render/device/Shader.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/SceneBlock.h"
#include "engine/render/drawing/ViewPlanes.h"

namespace engine {

// Draws the models of a list in two passes: first into the shadow map, then lit.
//
// Prepare finds the models that each pass needs. It writes a record for each of them, which tells the shaders where the
// model is and how it looks, and divides them into batches. A batch is drawn in a single call. It consists either of
// all copies of a small model, or of the visible sections of a single large one, such as a room.
class ModelDrawer {
 public:
  ModelDrawer();

  void Prepare(const DrawList& list, const SceneBlock& scene);
  void DrawShadows();
  void Draw();  // into the bound render target

  // Statistics, which the renderer resets.
  int calls = 0;
  size_t triangles = 0;

 private:
  struct Batch {
    const Model* model;
    int firstRow;    // where its first record starts in `records`; those of further copies follow
    int copies = 0;  // always 1 for a large model
    // The vertices of a large model that are drawn, as a part of `rangeStarts` and `rangeCounts`.
    size_t firstRange = 0, ranges = 0;
  };

  struct Pass {
    bool drawsShadows;
    Shader shader;
    int batchUniform = shader.Uniform("batch");
    std::vector<Batch> batches;
  };

  struct VisibleItem {
    size_t index;    // in the list
    bool hasShadow;  // for the shadow pass
    bool isLit;      // for the lit pass
  };

  void FindVisibleItems(const DrawList& list, const ViewPlanes& shadowView, const ViewPlanes& cameraView);
  void AddToBatches(Pass& pass, const Model& model, std::span<const Matrix> parts, int firstRow,
                    const ViewPlanes& view);
  void AddVisibleRanges(const Pass& pass, const Model& model, std::span<const Matrix> parts, const ViewPlanes& view);
  void DrawBatches(const Pass& pass);

  Pass shadowPass, litPass;
  GpuHandle shadowMap{GpuHandle::Kind::Texture}, shadowTarget{GpuHandle::Kind::Framebuffer};
  GpuHandle recordBuffer{GpuHandle::Kind::Buffer}, recordTexture{GpuHandle::Kind::Texture};

  std::vector<VisibleItem> visibleItems;
  std::vector<Vector4> records;  // uploaded to recordBuffer, which the shaders read through recordTexture
  std::vector<int> rangeStarts, rangeCounts;
};

}  // namespace engine

#pragma once
#include <vector>

#include "engine/render/device/Shader.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/SceneBlock.h"

namespace engine {

// Draws the models of a list, first into the shadow map, then lit. Each pass draws all visible copies of a model in one
// call. Each copy has a record with its matrices and appearance, in a buffer texture that the shaders read.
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
    int firstRecord;  // its first row in the buffer texture
    int instances;
    size_t firstRange, ranges;  // visible vertex ranges of a large model; none for a small one
  };
  using Batches = std::vector<Batch>;

  // An item of the list that is visible in at least one pass.
  struct VisibleItem {
    size_t item;
    bool shadow, lit;
  };

  enum class Pass { Shadows, Lit };

  void FindVisibleItems(const DrawList& list, const SceneBlock& scene);
  int WriteRecord(const DrawList& list, const DrawList::Item& item);  // returns its first row
  void AddToBatches(Pass pass, const Model& model, int record, const Matrix* transforms, const Matrix& toView);
  // Adds the visible ranges of a large model. Returns false if there are none.
  bool AddSections(Pass pass, const Model& model, const Matrix* transforms, const Matrix& toView);
  void Draw(const Batches& batches, int recordUniform);

  Shader shadowShader, litShader;
  int shadowRecord, litRecord;  // uniform locations
  GpuHandle shadowMap{GpuHandle::Kind::Texture}, shadowTarget{GpuHandle::Kind::Framebuffer};
  GpuHandle recordBuffer{GpuHandle::Kind::Buffer}, recordTexture{GpuHandle::Kind::Texture};

  std::vector<VisibleItem> visibleItems;  // sorted by model, so that the copies for each pass are adjacent
  std::vector<Vector4> records;           // contents of the buffer texture
  Batches shadowBatches, litBatches;
  std::vector<int> rangeStarts, rangeCounts;
};

}  // namespace engine

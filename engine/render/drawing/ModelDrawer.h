#pragma once
#include <vector>

#include "engine/render/device/Shader.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/SceneBlock.h"

namespace engine {

// Draws the models of a list, first into the shadow map, then lit. Each pass draws all visible copies of a model in one
// call. Their matrices and appearance are in a buffer texture that the shaders read.
class ModelDrawer {
 public:
  ModelDrawer();

  void Prepare(const DrawList& list, const SceneBlock& scene);
  void DrawShadows();
  void Draw();  // into the bound render target

  int calls = 0;
  size_t triangles = 0;

 private:
  struct Batch {
    const Model* model;
    int firstRecord;
    int copies;
    size_t firstRange, ranges;  // vertex ranges of a large model
  };
  using Batches = std::vector<Batch>;

  // An item of the list that is visible in at least one pass.
  struct Sight {
    size_t item;
    bool shadow, lit;
  };

  void FindSights(const DrawList& list, const SceneBlock& scene);
  void Add(const DrawList& list, const DrawList::Item& item, const Matrix& toView, bool shadows, Batches& batches);
  bool AddSections(const Model& model, const Matrix* places, const Matrix& toView, bool shadows);
  void Write(const DrawList& list, const DrawList::Item& item);
  void Draw(const Batches& batches, int recordUniform);

  Shader shadowShader, litShader;
  int shadowRecord, litRecord;
  GpuHandle shadowMap{GpuHandle::Kind::Texture}, shadowTarget{GpuHandle::Kind::Framebuffer};
  GpuHandle texels{GpuHandle::Kind::Sampler};
  GpuHandle table{GpuHandle::Kind::Buffer}, tableView{GpuHandle::Kind::Texture};

  std::vector<Sight> sights;     // sorted by model, so that the copies for each pass are adjacent
  std::vector<Vector4> records;  // contents of the buffer texture
  Batches shadowBatches, litBatches;
  std::vector<int> rangeStarts, rangeCounts;
};

}  // namespace engine

#pragma once
#include <vector>

#include "engine/render/device/Shader.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/SceneBlock.h"

namespace engine {

// Draws the models of a list, first into the shadow map, then lit. All copies of a model that one pass can see go in
// one call; where each stands and how it looks lies in a table that the shaders read.
class ModelDrawer {
 public:
  ModelDrawer();

  void Prepare(const DrawList& list, const SceneBlock& scene);
  void DrawShadows();  // into the shadow map
  void Draw();         // into the target that is bound

  int calls = 0;
  size_t triangles = 0;

 private:
  struct Batch {
    const Model* model;
    int firstRecord;
    int copies;
    size_t firstRange, ranges;  // of a large model's vertices
  };
  using Batches = std::vector<Batch>;

  // An item of the list that at least one pass can see.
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

  std::vector<Sight> sights;     // by model, so that the copies for each pass stand side by side
  std::vector<Vector4> records;  // what the table will hold
  Batches shadowBatches, litBatches;
  std::vector<int> rangeStarts, rangeCounts;
};

}  // namespace engine

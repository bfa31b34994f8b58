#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace assets {

class ResourcePool;

// What pools hand out and take back.
class PoolableBehaviour : public engine::Component {
 public:
  static void Describe(engine::Description<PoolableBehaviour>& d);
  virtual void OnGetFromPool();
  virtual void OnPutToPool();

  std::string resourcePath;  // of the template it was copied from; the pool sets it

  void ReturnToPool();  // only of what came from the pool of copies
  ResourcePool* pool = nullptr;
};

}  // namespace assets

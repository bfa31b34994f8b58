#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace assets {

class TemplatePool;

// Base class for everything that can be pooled.
class PoolableBehaviour : public engine::Component {
 public:
  static void Describe(engine::Description<PoolableBehaviour>& d);
  virtual void OnGetFromPool();
  virtual void OnPutToPool();

  std::string resourcePath;  // of the template it was copied from; set by the pool

  void ReturnToPool();  // only for copies that came from the pool
  TemplatePool* pool = nullptr;
};

}  // namespace assets

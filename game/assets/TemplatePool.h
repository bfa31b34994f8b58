#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"
#include "game/assets/PoolableBehaviour.h"

namespace assets {

// Pooled copies of templates, by path: effects, labels, drops, heroes. They are outside of all scenes, so they survive
// scene loads.
class TemplatePool {
 public:
  explicit TemplatePool(engine::Assets& assets) : assets(assets) {}

  // Returns the copy that was put back last, or a new one; either is active. Null if there is no such template, or if
  // it isn't of this type.
  template <class T>
  T* Get(std::string_view path);
  void Put(PoolableBehaviour& used);  // calls `OnPutToPool`, which has to reset the object

 private:
  using Copies = std::vector<engine::Ref<PoolableBehaviour>>;

  PoolableBehaviour* Take(const std::string& path);
  PoolableBehaviour* MakeCopy(const std::string& path);

  engine::Assets& assets;
  std::map<std::string, Copies, std::less<>> inactiveCopies;
};

template <class T>
T* TemplatePool::Get(std::string_view path) {
  PoolableBehaviour* taken = Take(std::string(path));
  if (!taken) return nullptr;
  if (T* match = dynamic_cast<T*>(taken)) {
    match->OnGetFromPool();
    return match;
  }
  Put(*taken);  // of another type, so put it back
  return nullptr;
}

}  // namespace assets

#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"
#include "game/assets/PoolableBehaviour.h"

namespace assets {

// Copies that wait to be used again, by the path of their template: effects, labels, drops, heroes. They live beside
// all scenes, so a load doesn't take them along.
class ResourcePool {
 public:
  explicit ResourcePool(engine::Assets& assets) : assets(assets) {}

  // The copy that was put back last, or a new one; active. None if there is no such template, or none of that kind.
  template <class T>
  T* Get(std::string_view path);
  void Put(PoolableBehaviour& used);  // it keeps nothing that it was told

 private:
  using Waiting = std::vector<engine::Ref<PoolableBehaviour>>;

  PoolableBehaviour* Take(const std::string& path);
  PoolableBehaviour* MakeCopy(const std::string& path);

  engine::Assets& assets;
  std::map<std::string, Waiting, std::less<>> waiting;
};

template <class T>
T* ResourcePool::Get(std::string_view path) {
  PoolableBehaviour* taken = Take(std::string(path));
  if (!taken) return nullptr;
  if (T* fitting = dynamic_cast<T*>(taken)) {
    fitting->OnGetFromPool();
    return fitting;
  }
  Put(*taken);  // of another kind: it waits on
  return nullptr;
}

}  // namespace assets
